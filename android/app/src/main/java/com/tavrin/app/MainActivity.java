package com.tavrin.app;

import android.content.Intent;
import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** The link that once opened the app stays with it: whoever only comes back hasn't tapped it again. */
    @Override
    protected void onCreate(Bundle savedInstanceState) {
        boolean fromHistory = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || fromHistory) getIntent().setData(null);
        super.onCreate(savedInstanceState);
    }
}

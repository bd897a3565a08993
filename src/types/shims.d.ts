import 'vant' // Vant declares its own van-* components for templates

namespace Kel;

public sealed class UIIconTip : WindowSingleton<UIIconTip>;

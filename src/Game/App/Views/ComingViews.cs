namespace Lumora;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class MainPage : Page, IMainPage;
public sealed class EmptyPage : Page;
public sealed class SettingsPopup : Popup;
public sealed class PrivacyPolicyPopup : Popup;
public sealed class CloudSavePopup : Popup;
public sealed class RateUsPopup : Popup;
public sealed class WelcomeBackPopup : Popup;
public sealed class ChangeNameMessageBox : MessageBox;

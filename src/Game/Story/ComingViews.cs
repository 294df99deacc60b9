namespace Lumora.Story;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class ChoicesPage : Page;
public sealed class ThreeChoicesPage : Page;
public sealed class ChoiceSkinPage : Page;
public sealed class PhonePage : Page;
public sealed class ChatPage : Page;
public sealed class StoryCompletePopup : Popup;
public sealed class SaveHerPopup : Popup;
public sealed class RetryEpisodePopup : Popup;
public sealed class MissionsToDoPopup : Popup;

namespace Lumora.Meta;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class CollectionsPopup : Popup, IComingView;

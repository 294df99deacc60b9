namespace Lumora.Shop;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class PiggyBankPopup : Popup, IComingView;
public sealed class GiftMarathonPopup : Popup, IComingView;
public sealed class GiftMarathonTutorPopup : Popup, IComingView;

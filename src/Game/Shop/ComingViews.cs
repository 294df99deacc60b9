namespace Lumora.Shop;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class ShopPopup : Popup;
public sealed class SpecialOfferPopup : Popup;
public sealed class DynamicOffersPopup : Popup;
public sealed class FlowPopup : Popup;
public sealed class PiggyBankPopup : Popup;
public sealed class GiftMarathonPopup : Popup;
public sealed class GiftMarathonTutorPopup : Popup;
public sealed class SpecialOfferLastChanceMessageBox : MessageBox;
public sealed class NoAdsMessageBox : MessageBox;

namespace Lumora.Merge;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public class MergePage : Page;
public sealed class EventMergePage : MergePage;
public sealed class StoragePopup : Popup;
public sealed class TokenParentRechargePopup : Popup;
public sealed class PickTokenBoxCollectPopup : Popup;
public sealed class MoreEnergyPopup : Popup;
public sealed class SpecialOrderReceivedPopup : Popup;
public sealed class SpecialOrderPopup : Popup;
public sealed class ExpressTaskPopup : Popup;
public sealed class LootBoxPopup : Popup;
public sealed class TokenInfoMessageBox : MessageBox
{
    protected override bool BlurPopup => true;
}

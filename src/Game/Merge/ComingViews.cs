namespace Lumora.Merge;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
public sealed class EventMergePage : MergePage, IComingView;
public sealed class PickTokenBoxCollectPopup : Popup, IComingView;
public sealed class SpecialOrderReceivedPopup : Popup, IComingView;
public sealed class SpecialOrderPopup : Popup, IComingView;
public sealed class ExpressTaskPopup : Popup, IComingView;
public sealed class LootBoxPopup : Popup, IComingView
{
    public sealed class LootBoxPopupParam : ViewParam
    {
        public List<RoomBoxDrop> Drop { get; init; } = [];
        public Vector3 RewardBoxStartPosition { get; init; }
    }
}

using Lumora.House;

namespace Lumora;

/// <summary>The bar of rooms on the main page, with the room on show between its neighbours. A tap on one of them moves the house there.</summary>
public sealed class HouseNavigationBar : Element
{
    [Stored] private HouseNavigationListView _list = null!;

    private readonly List<HouseNavigationItem> _items = [];
    private Room _currentRoom = Room.Placeholder;

    /// <summary>The visible area of the bar, without the items beyond its ends.</summary>
    public override Bounds Bounds => _list.Bounds;

    public static void PreparePictures()
    {
        foreach (var image in Recycler.Instance.Table[typeof(HouseNavigationItem)].AllBelow<Image>())
            image.Sprite?.Prepare();
        foreach (var config in RoomManager.RoomDictionary.Values)
            config.NavigationIcon?.Prepare();
    }

    /// <summary>Fills the bar with all rooms. It stays empty until the house has been loaded.</summary>
    public void Fill()
    {
        Clear();
        _list.LeftIndent = _list.RightIndent = float.MaxValue;
        if (!HouseManager.IsLoadedOnce)
            return;
        foreach (var config in RoomManager.RoomConfigs)
        {
            var item = Recycler.Get<HouseNavigationItem>()!;
            item.SetRoom(config.Room);
            _list.Add(item);
            _items.Add(item);
        }
        SelectRoom(HouseManager.CurrentRoom, animated: false);
    }

    public void Clear()
    {
        _items.Clear();
        _list.Clear();
        _currentRoom = Room.Placeholder;
    }

    public HouseNavigationItem? FindItem(Room room) => _items.Find(item => item.Room == room);

    public void SelectRoom(Room room, bool animated, bool forced = false)
    {
        var selected = _items.FindIndex(item => item.Room == room);
        if (selected < 0 || (room == _currentRoom && !forced))
            return;
        _currentRoom = room;
        foreach (var (index, item) in _items.Index())
            item.SetDistance(index - selected, animated);
        if (animated)
            _list.DoShow(selected, ListView.AnchorPosition.Center);
        else
            _list.Show(selected, ListView.AnchorPosition.Center);
    }

    protected override void OnWake()
    {
        HouseScroller.StaticScrollTo += OnScrollTo;
        HouseNavigationItem.StaticClick += OnItemClick;
        RoomManager.Unlocked += OnRoomUnlocked;
    }

    protected override void OnDestroy()
    {
        HouseScroller.StaticScrollTo -= OnScrollTo;
        HouseNavigationItem.StaticClick -= OnItemClick;
        RoomManager.Unlocked -= OnRoomUnlocked;
    }

    private void OnScrollTo(HouseScroller scroller, Room room, int part, bool animated) => SelectRoom(room, animated && Object.Active);

    private void OnItemClick(Room room)
    {
        if (room != _currentRoom)
            HouseManager.DoMoveTo(room, 0, withGirl: true).Forget();
    }

    // A locked room stays small even in the middle, so the bar must be laid out anew.
    private void OnRoomUnlocked(Room room)
    {
        if (room == _currentRoom)
            SelectRoom(room, Object.Active, forced: true);
    }
}

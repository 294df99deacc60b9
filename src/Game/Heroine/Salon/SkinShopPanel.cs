namespace Lumora.Heroine;

/// <summary>
/// The panel with the wardrobe's and the salon's tabs, each with its filters, over one row of cards. The looks of a tab that the player leaves count
/// as seen.
/// </summary>
public sealed class SkinShopPanel : Component
{
    public enum TabType { Lumora = 0, Outfit = 1 }

    /// <summary>The wardrobe's button, then the salon's.</summary>
    [Stored] private List<SkinTabButton> _tabButtons = [];
    [Stored] private Transform _containerSuitButtons = null!, _containerLumoraButtons = null!;
    /// <summary>The filters of the wardrobe's tab, which opens with the second one.</summary>
    [Stored] private List<BaseSkinsFilterButton> _suitButtons = [];
    /// <summary>The filters of the salon's tab, which opens with the second one.</summary>
    [Stored] private List<BaseSkinsFilterButton> _lumoraButton = [];
    [Stored] private SkinShopListView _listView = null!;

    private SkinShopPanelData _salonData = [], _wardrobeData = [];
    private int? _tabIndex;
    private BaseSkinsFilterButton? _currentFilterButton;
    private bool _markAllAsViewed;

    /// <summary>Raised whenever a filter becomes active, which every change of tab brings about.</summary>
    public event Action? TabChanged;

    public IReadOnlyList<SkinTabButton> TabButtons => _tabButtons;
    public IReadOnlyList<BaseSkinsFilterButton> SuitButtons => _suitButtons;
    public IReadOnlyList<BaseSkinsFilterButton> LumoraButton => _lumoraButton;
    public SkinShopListView ListView => _listView;
    public TabType CurrentTab { get; private set; }
    /// <summary>The type of the active filter.</summary>
    public int CurrentType { get; private set; }
    public ShopElementPlaceholder? SelectedItem => _listView.SelectedItem;
    public ShopElementPlaceholder? CurrentItem => ShopSkinElement.ShowCurrent ? _listView.Placeholders.FirstOrDefault(static slot => slot.IsCurrent) : null;

    private List<BaseSkinsFilterButton> Filters => CurrentTab == TabType.Outfit ? _suitButtons : _lumoraButton;

    public void Init()
    {
        Clear(markSeen: false);
        (_salonData, _wardrobeData, _markAllAsViewed) = (SkinShopPanelData.Salon, SkinShopPanelData.Wardrobe, false);
        Select(0);
        if (ItemNotificationManager.NotificationsEnabled)
            return;
        TryMarkAllAsViewed(TabType.Outfit);
        TryMarkAllAsViewed(TabType.Lumora);
        Fill();
    }

    public void Subscribe()
    {
        ShopSkinElement.PreviewClick += _listView.SetSelected;
        ShopSkinElement.BuyClick += _listView.SetSelected;
        ShopSkinElement.SelectClick += _listView.SetSelected;
        ShopSkinElement.FreeClick += _listView.SetSelected;
        ShopSkinElement.AdClick += _listView.SetSelected;
        if (!ItemNotificationManager.NotificationsEnabled)
            return;
        _tabButtons[0].NotificationView.Follow(ItemNotificationManager.Wardrobe);
        _tabButtons[1].NotificationView.Follow(ItemNotificationManager.Salon);
    }

    public void Unsubscribe()
    {
        ShopSkinElement.PreviewClick -= _listView.SetSelected;
        ShopSkinElement.BuyClick -= _listView.SetSelected;
        ShopSkinElement.SelectClick -= _listView.SetSelected;
        ShopSkinElement.FreeClick -= _listView.SetSelected;
        ShopSkinElement.AdClick -= _listView.SetSelected;
        _tabButtons.ForEach(static tab => tab.NotificationView.StopFollowing());
    }

    /// <param name="index">0 for the wardrobe, 1 for the salon.</param>
    public void Select(int index)
    {
        if (index == _tabIndex)
            return;
        _tabIndex = index;
        for (var i = 0; i < _tabButtons.Count; i++)
            _tabButtons[i].SetActive(i == index, animated: true);
        CurrentTab = index == 0 ? TabType.Outfit : TabType.Lumora;
        _containerSuitButtons.Object.SetActive(CurrentTab == TabType.Outfit);
        _containerLumoraButtons.Object.SetActive(CurrentTab == TabType.Lumora);
        TryMarkAllAsViewed(CurrentTab == TabType.Outfit ? TabType.Lumora : TabType.Outfit);
        SetFilter(Filters[1].Type);
    }

    /// <summary>Activates one of the open tab's filters, by its type.</summary>
    public void SetFilter(int type)
    {
        if (Filters.Find(filter => filter.Type == type) is not { } button)
        {
            Log.Error($"Button with id [{type}] not found!");
            return;
        }
        if (button == _currentFilterButton)
            return;
        // A filter of the other tab has been hidden with its row, and would not finish an animation.
        _currentFilterButton?.SetActive(false, animated: _currentFilterButton.Object.Active);
        (_currentFilterButton, CurrentType) = (button, type);
        button.SetActive(true, animated: true);
        TabChanged.Raise();
        Fill();
    }

    public void SetViewed(ShopSkinElement itemView)
    {
        itemView.Data.IsNew = false;
        itemView.UpdateIndicators(animated: true);
    }

    public void SetCurrent(ShopSkinElement item) => _listView.SetCurrent(item);

    public void Clear() => Clear(markSeen: true);

    protected override void OnWake()
    {
        foreach (var (index, tab) in _tabButtons.Index())
            tab.Click += () => Select(index);
        foreach (var filter in _suitButtons.Concat(_lumoraButton))
            filter.Click += () => SetFilter(filter.Type);
    }

    private void Clear(bool markSeen)
    {
        if (markSeen)
            TryMarkAllAsViewed(CurrentTab);
        (_tabIndex, _currentFilterButton) = (null, null);
        _tabButtons.ForEach(static tab => tab.SetActive(false, animated: false));
        foreach (var filter in _suitButtons.Concat(_lumoraButton))
            filter.SetActive(false, animated: false);
        _listView.Clear();
    }

    private void Fill()
    {
        var data = DataOf(CurrentTab);
        ShopSkinElement.ShowCurrent = CurrentType != BaseSkinsFilterButton.All;
        var cards = Filters.Where(filter => filter.Type == CurrentType || !ShopSkinElement.ShowCurrent)
            .SelectMany(filter => data.GetValueOrDefault(filter.Type)?.Items ?? []).ToList();
        // An outfit of another kind may have been put on since these cards were made.
        cards.ForEach(static card => card.IsCurrent = SkinManager.IsSkinSelected(card.Category, card.Skin));
        _listView.Fill(cards.OrderBy(static card => card.SortingOrder));
    }

    private SkinShopPanelData DataOf(TabType tab) => tab == TabType.Outfit ? _wardrobeData : _salonData;

    private void TryMarkAllAsViewed(TabType tab)
    {
        // The first request comes from the opening, when no tab has been left yet.
        if (!_markAllAsViewed)
        {
            _markAllAsViewed = true;
            return;
        }
        foreach (var card in DataOf(tab).Values.SelectMany(static list => list.Items).Where(static card => card.IsNew))
        {
            card.IsNew = false;
            SkinDataManager.SkinViewedNoUpdates(card.Category, card.Skin);
        }
        DataFolder.WriteBehind();
        SkinDataManager.MarkAsViewed(tab == TabType.Outfit ? [SkinCategory.Suit] : [SkinCategory.Hair, SkinCategory.Lumora, SkinCategory.Lips, SkinCategory.SkinTone]);
    }
}

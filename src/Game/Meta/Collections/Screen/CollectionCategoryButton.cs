namespace Lumora.Meta;

/// <summary>The button for one half of the album: its rooms or its tokens.</summary>
public sealed class CollectionCategoryButton : BaseButton
{
    private const float LabelTime = 0.3f;

    [Stored] private BaseCollectionTab _tab = null!;
    [Stored] private ItemNotificationView _notification = null!;
    [Stored] private Image _background = null!;
    [Stored] private Text _label = null!;
    [Stored] private bool _isRoomCategory;
    [Stored] private Sprite _activeSprite = null!, _inactiveSprite = null!;
    [Stored] private Color _activeColor, _inactiveColor;

    public event Action<CollectionCategoryButton>? Clicked;

    /// <summary>The number of rewards that wait in this half of the album.</summary>
    public int NotificationCount => _isRoomCategory ? CollectionsDataManager.GetRoomsNotificationCount() : CollectionsDataManager.GetTokensNotificationCount();
    /// <summary>The tabs of this half of the album. There are none while the other half is selected.</summary>
    public IReadOnlyList<TabButton> TabButtons => _tab.Buttons;

    public void Init(bool isSelected)
    {
        SwitchState(isSelected, withFade: false);
        UpdateNotification();
        CollectionsDataManager.RewardCollected += UpdateNotification;
    }

    /// <param name="withFade">False while the album opens: the label and the tabs then stay hidden until <see cref="DoShow"/>.</param>
    public void SwitchState(bool isSelected, bool withFade)
    {
        _background.Sprite = isSelected ? _activeSprite : _inactiveSprite;
        _label.Color = isSelected ? _activeColor : _inactiveColor;
        _label.SetAlpha(withFade ? 1 : 0);
        _tab.SetActive(isSelected, withFade);
    }

    public Task DoShow()
    {
        _label.DOFade(1, LabelTime);
        return _tab.Object.Active ? _tab.DoShow() : Task.CompletedTask;
    }

    public override void OnClick()
    {
        base.OnClick();
        Clicked.Raise(this);
    }

    public Task ShowNextTab() => _tab.ShowNextTab();

    /// <inheritdoc cref="BaseCollectionTab.GetButtonWithNotification"/>
    public TabButton? GetButtonWithNotification(bool ignoreCurrent) => _tab.GetButtonWithNotification(ignoreCurrent);

    public void Clear()
    {
        CollectionsDataManager.RewardCollected -= UpdateNotification;
        _tab.Clear();
    }

    private void UpdateNotification()
    {
        var count = NotificationCount;
        _notification.Object.SetActive(count > 0);
        _notification.SetValue(count);
    }
}

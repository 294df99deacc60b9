using Velmoran.AssetManagement;

namespace Lumora.Meta;

/// <summary>A tab of the album with its badge. Its page has content only while the tab is selected.</summary>
public abstract class TabButton : ListElement, IClickable, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    private const float SelectedPosZ = -0.1f, UnselectedPosZ = 0.1f;
    private const float SelectedPosY = 0.1f, SelectedSizeY = 2.93f, UnselectedSizeY = 2.69f;
    private const float SelectedIconFade = 1, UnselectedIconFade = 0.5f, UnselectedIconPosY = -0.13f;

    /// <summary>Holds the tab's pictures, which lie in front of the page's edge while the tab is selected.</summary>
    [Stored] private Transform _container = null!;
    [Stored] private Image _background = null!, _icon = null!;
    [Stored] private ItemNotificationView _notification = null!;
    [Stored] private AnimationsSet _animation = null!;
    [Stored] private FadeGroupAnimation _iconFadeAnimation = null!;
    [Stored] private Sprite _selectedSprite = null!, _unselectedSprite = null!;

    /// <summary>Raised when the selected tab has no more rewards.</summary>
    public static event Action? AllRewardsCollected;
    /// <summary>Raised when a tab is open and its list has come to the first reward.</summary>
    public static event Action? TabSelected;

    public event Action<TabButton>? Clicked;

    public bool IsSelected { get; private set; }
    public CollectionTabContainer TabContainer { get; private set; } = null!;
    public AnimationsSet Animation => _animation;

    /// <summary>The number of rewards that wait in the tab.</summary>
    public abstract int NotificationValue { get; }

    /// <summary>The scale of the icon.</summary>
    protected virtual float IconSize => 1;
    protected virtual Sprite UnselectedSprite => _unselectedSprite;

    public void OnClick() => Clicked.Raise(this);

    public async Task SwitchState(bool isSelected, bool withAnimation)
    {
        IsSelected = isSelected;
        _background.Sprite = isSelected ? _selectedSprite : UnselectedSprite;
        _background.Size = _background.Size with { Y = isSelected ? SelectedSizeY : UnselectedSizeY };
        _background.Transform.SetLocalPositionY(isSelected ? SelectedPosY : 0);
        _iconFadeAnimation.ShowAlpha = isSelected ? SelectedIconFade : UnselectedIconFade;
        _iconFadeAnimation.Show();
        _container.SetLocalPositionZ(isSelected ? SelectedPosZ : UnselectedPosZ);
        _icon.Transform.SetLocalPositionY(isSelected ? 0 : UnselectedIconPosY);

        TabContainer.Clear();
        TabContainer.Object.SetActive(isSelected);
        if (!isSelected)
            return;
        TabContainer.FadeGroup.SetAlpha(1);
        FillContainer();
        var use = Alive;
        await TabContainer.ScrollToReward(0, withAnimation: false);
        if (NotificationValue > 0)
            await ScrollToReward(withAnimation).WaitAsync(use);
        if (IsSelected)
            TabSelected.Raise();
    }

    public virtual void OnReceived()
    {
        Transform.LocalScale = Vector3.One;
        CollectionsDataManager.RewardCollected += UpdateNotifier;
    }

    public virtual void OnReleased()
    {
        CollectionsDataManager.RewardCollected -= UpdateNotifier;
        IsSelected = false;
        UIPool.Release(TabContainer);
        TabContainer = null!;
    }

    protected void Init(string iconKey, bool isSelected, CollectionTabContainer tabContainer, bool withAnimation)
    {
        TabContainer = tabContainer;
        _animation.Hide();
        LoadSprite(iconKey).Forget();
        // The tabs' owner hears this event and selects the button as if it had been tapped.
        if (isSelected)
            Clicked.Raise(this);
        else
            SwitchState(isSelected: false, withAnimation).Forget();
        UpdateNotifier();
    }

    protected abstract void FillContainer();
    /// <summary>Scrolls to the first reward that waits, or reports that there is none.</summary>
    protected abstract Task ScrollToReward(bool withAnimation);

    protected static void RaiseAllRewardsCollected() => AllRewardsCollected.Raise();

    private void UpdateNotifier()
    {
        var count = NotificationValue;
        _notification.Object.SetActive(count > 0);
        _notification.SetValue(count);
    }

    private async Task LoadSprite(string iconKey)
    {
        if (await Assets.LoadAsync<Sprite>(iconKey).WaitAsync(Alive) is not { } sprite)
            return;
        _icon.Sprite = sprite;
        _icon.SetNativeSize(IconSize);
    }
}

using Velmoran.AssetManagement;

namespace Lumora.Meta;

/// <summary>A tab of the album with its badge. Its page is filled while it is selected.</summary>
public abstract class TabButton : ListElement, IClickable, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    private const float SelectedPosZ = -0.1f, UnselectedPosZ = 0.1f;
    private const float SelectedPosY = 0.1f, SelectedSizeY = 2.93f, UnselectedSizeY = 2.69f;
    private const float SelectedIconFade = 1, UnselectedIconFade = 0.5f, UnselectedIconPosY = -0.13f;

    /// <summary>Stands before the page's edge while the tab is selected.</summary>
    [Stored] private Transform _container = null!;
    [Stored] private Image _background = null!, _icon = null!;
    [Stored] private ItemNotificationView _notification = null!;
    [Stored] private AnimationsSet _animation = null!;
    [Stored] private FadeGroupAnimation _iconFadeAnimation = null!;
    [Stored] private Sprite _selectedSprite = null!, _unselectedSprite = null!;

    /// <summary>The selected tab has nothing more to take.</summary>
    public static event Action? AllRewardsCollected;
    /// <summary>A tab is open, and its list has come to its first reward.</summary>
    public static event Action? TabSelected;

    public event Action<TabButton>? Clicked;

    public bool IsSelected { get; private set; }
    public CollectionTabContainer TabContainer { get; private set; } = null!;
    public AnimationsSet Animation => _animation;

    /// <summary>The rewards that wait behind it.</summary>
    public abstract int NotificationValue { get; }

    /// <summary>Of the icon's own size.</summary>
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
        // The tab that hears it selects the button like any other.
        if (isSelected)
            Clicked.Raise(this);
        else
            SwitchState(isSelected: false, withAnimation).Forget();
        UpdateNotifier();
    }

    protected abstract void FillContainer();
    /// <summary>Goes to the first reward that waits, or says that there is none.</summary>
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

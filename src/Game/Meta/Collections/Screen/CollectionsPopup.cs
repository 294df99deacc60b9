namespace Lumora.Meta;

/// <summary>
/// The album: the rooms in their three styles, and the chains of tokens. It opens on the rooms. When the player has taken all rewards of a tab, it
/// turns to another one that has some.
/// </summary>
public sealed class CollectionsPopup : Popup
{
    private const float CoverDelay = 0.2f, CoverTime = 0.3f;

    /// <summary>The buttons of the album's two halves. The first one is selected when the album opens.</summary>
    [Stored] private List<CollectionCategoryButton> _categoriesButtons = [];

    /// <summary>The album's cover. Its origin is at its left edge.</summary>
    [Stored] private Transform _cover = null!;

    private CollectionCategoryButton _currentCategoryButton = null!;

    /// <summary>The button of the half in which rewards wait. The selected half comes before the other one.</summary>
    /// <param name="ignoreCurrent">Whether to return null while the selected half still has rewards.</param>
    public CollectionCategoryButton? GetButtonWithNotification(bool ignoreCurrent)
    {
        if (_currentCategoryButton.NotificationCount > 0)
            return ignoreCurrent ? null : _currentCategoryButton;
        return FindButtonWithNotification();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var button in _categoriesButtons)
            button.Clicked += OnCategoryButtonClicked;
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        _currentCategoryButton = _categoriesButtons[0];
        foreach (var button in _categoriesButtons)
            button.Init(button == _currentCategoryButton);
        MainTopBar.Instance?.LendLevelsPlace().Forget();
    }

    protected override Task DoShow() => Task.WhenAll([base.DoShow(), OpenCover(), .. _categoriesButtons.Select(static button => button.DoShow())]);

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        TabButton.AllRewardsCollected += OnAllRewardsCollected;
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        TabButton.AllRewardsCollected -= OnAllRewardsCollected;
        Merge.TooltipManager.DoHide();
    }

    protected override Task DoHide() => Task.WhenAll(base.DoHide(), MainTopBar.Instance?.ReturnLevelsPlace() ?? Task.CompletedTask);

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        foreach (var button in _categoriesButtons)
            button.Clear();
    }

    private CollectionCategoryButton? FindButtonWithNotification() => _categoriesButtons.Find(static button => button.NotificationCount > 0);

    private void OnCategoryButtonClicked(CollectionCategoryButton button)
    {
        if (button == _currentCategoryButton)
            return;
        _currentCategoryButton.SwitchState(isSelected: false, withFade: true);
        _currentCategoryButton = button;
        button.SwitchState(isSelected: true, withFade: true);
    }

    private void OnAllRewardsCollected()
    {
        if (FindButtonWithNotification() is not { } button)
            return;
        if (button == _currentCategoryButton)
            button.ShowNextTab().Forget();
        else
            OnCategoryButtonClicked(button);
    }

    private async Task OpenCover()
    {
        _cover.Object.SetActive(true);
        _cover.LocalScale = Vector3.One;
        await _cover.DOScaleXY(0, 1, CoverTime).After(CoverDelay).With(Eases.InSine).Ended(Alive);
        _cover.Object.SetActive(false);
    }
}

/*
 * Builds one pooled item for each offered token when it opens, and keeps at most one of them
 * selected. The first selection reveals the buttons, and both of them end in Collect, which hands
 * the taken tokens to the opener's RewardApplied callback and closes the popup. The items stay in
 * place while the popup hides, and go back to the pool only after it has closed.
 */
using Lumora.Online;

namespace Lumora.Merge;

/// <summary>Lets the player take one of a pick box's tokens, or all of them for a video. Both buttons appear with the first choice.</summary>
public sealed class PickTokenBoxCollectPopup : Popup<PickTokenBoxParam>
{
    private const RewardAdsPlacement Video = RewardAdsPlacement.merge_pickatoken_get_all;
    private const float PunchDelay = 3, FadeInTime = 0.2f;

    [Stored] private HorizontalLayout _tokensLayout = null!;
    [Stored] private ShinyButton _collectButton = null!, _collectAllButton = null!;
    [Stored] private ParticleSystem _chestVfx = null!;
    [Stored] private FadeGroup _collectButtonFadeGroup = null!;
    [Stored] private TokenSpriteElement _chestTokenSpriteElement = null!;
    [Stored] private BaseUiAnimation _adsButtonMover = null!;

    private readonly List<PickTokenBoxItem> _items = [];
    /// <summary>
    /// Null until the first choice, which is how OnItemSelected knows that the buttons are still to
    /// be shown.
    /// </summary>
    private PickTokenBoxItem? _selectedItem;

    public IReadOnlyList<PickTokenBoxItem> Items => _items;
    public ShinyButton CollectButton => _collectButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        // A selection exists by then, because the button stays inactive until an item is chosen.
        _collectButton.Click += () => Collect([_selectedItem!.TokenData]);
        _collectAllButton.Click += () => CollectAll().Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _collectButton.Object.SetActive(false);
        _adsButtonMover.Hide();
        // Decided once per opening. OnOpenComplete reads this state to tell whether to draw
        // attention to the offer and track it.
        _collectAllButton.Object.SetActive(AdsManager.IsAvailablePlacement(Video));
        _chestVfx.Play();
        _chestTokenSpriteElement.LoadIcon(ViewParam.ChestToken.Type, ViewParam.ChestToken.Level).Forget();
        foreach (var token in ViewParam.Tokens)
        {
            var item = UIPool.Get<PickTokenBoxItem>(PickTokenBoxItem.PoolKey)!;
            item.Init(token);
            item.OnSelected += OnItemSelected;
            _tokensLayout.Add(item);
            _items.Add(item);
        }
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        if (!_collectAllButton.Object.ActiveSelf)
            return;
        _collectAllButton.StartPunch(PunchDelay);
        Analytics.TrackRewardedOffer(Video);
    }

    protected override Task DoHide()
    {
        // The items are pooled, so a handler left on one would be called again after its next use.
        // Taps during the hiding no longer change the selection either.
        foreach (var item in _items)
            item.OnSelected -= OnItemSelected;
        _collectButton.StopPunch();
        _collectAllButton.StopPunch();
        _chestVfx.Stop();
        _chestVfx.Clear();
        return base.DoHide();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        // The layout only lets go of the items. The loop below returns them to the pool, so that
        // each is released once.
        _tokensLayout.Clear(release: false);
        foreach (var item in _items)
            UIPool.Release(item);
        _items.Clear();
        _selectedItem = null;
    }

    private void OnItemSelected(PickTokenBoxItem item)
    {
        // A tap on the item already chosen skips Deselect and only marks it again.
        if (_selectedItem == null)
            ShowButtons();
        else if (_selectedItem != item)
            _selectedItem.Deselect();
        (_selectedItem = item).Select();
    }

    private void ShowButtons()
    {
        _collectButton.Object.SetActive(true);
        _collectButtonFadeGroup.SetAlpha(0);
        _collectButtonFadeGroup.Fade(1, FadeInTime, FadeElements.All);
        _collectButton.StartPunch(PunchDelay);
        _adsButtonMover.DoShow(0).Forget();
    }

    private async Task CollectAll()
    {
        // Checked before the video, so that none is played for a popup that is closing or has no
        // choice yet. Collect checks the state again, since it may have changed meanwhile.
        if (ViewState == ViewState.Opened && _selectedItem != null && await AdsManager.ShowRewardWithMessage(Video, _collectAllButton.Transform))
            Collect(ViewParam.Tokens);
    }

    private void Collect(List<BaseTokenData> taken)
    {
        if (ViewState != ViewState.Opened)
            return;
        // Takes either a list of the one selected token or the whole offered list. With three
        // tokens on offer, the callback gets one or three.
        ViewParam.RewardApplied.Raise(taken);
        Close();
    }
}

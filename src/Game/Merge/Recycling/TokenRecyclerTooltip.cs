using Lumora.Data;
using Lumora.Online;

namespace Lumora.Merge;

/// <summary>
/// Shows the token that the recycler offers, with buttons to take it or to draw another one. This class only takes the payment for another draw; its
/// listeners do the rest.
/// </summary>
public sealed class TokenRecyclerTooltip : Element, Velmoran.ObjectPool.IReleasable
{
    private const Currency RerollCurrency = Currency.Gems;
    private const RewardAdsPlacement RerollVideo = RewardAdsPlacement.merge_token_recycler_reroll;
    private const float TooltipOffsetY = 1, TooltipOffsetZ = -15, PanelOffsetY = 3.25f;
    private const float IconSize = 0.95f, PunchDelay = 3;

    /// <summary>How far to each side of the middle of the screen the tooltip may reach, in units of the world.</summary>
    private const float Reach = 7.9f;

    /// <summary>The full height of the tooltip's panel, in units of the world.</summary>
    private const float PanelHeight = 5.5f;
    /// <summary>How much lower the panel is when the buttons for drawing another token are hidden, in units of the world.</summary>
    private const float RerollsHeight = 2.1f;

    [Stored] private Transform _container = null!, _panel = null!, _triangle = null!;
    [Stored] private Image _background = null!;
    [Stored] private Transform _content = null!;
    [Stored] private SceneObject _rerolls = null!;
    [Stored] private TokenSpriteElement _tokenIcon = null!;
    [Stored] private ShinyButton _getTokenButton = null!;
    [Stored] private Text _rerollPrice = null!;
    [Stored] private BaseButton _rerollButton = null!, _rerollAdsButton = null!, _backCollider = null!;
    [Stored] private BaseUiAnimation _animations = null!;

    private int _price;
    private bool _isShown;
    private Task _video = Task.CompletedTask;

    /// <summary>Raised when the player takes the offered token.</summary>
    public event Action? GetButtonClicked;
    /// <summary>Raised when the player has paid for drawing another token.</summary>
    public event Action? RerollCalled;
    /// <summary>Raised when the player has closed the tooltip. The listeners of all its events are removed when it returns to its pool.</summary>
    public event Action? Closed;

    /// <summary>Whether the recycler could offer another token. If not, the buttons to draw one are hidden.</summary>
    public bool CanReroll
    {
        get => _rerolls.ActiveSelf;
        set => _rerolls.SetActive(value);
    }

    public void Show(Transform recycler, TokenData tokenData, int price)
    {
        if (_isShown)
            return;
        (_isShown, _price) = (true, price);
        var hasVideo = CanReroll && RerollVideo.IsAvailable();
        if (hasVideo)
            Analytics.TrackRewardedOffer(RerollVideo);
        _rerollAdsButton.Object.SetActive(hasVideo);
        _rerollButton.Transform.SetLocalPositionX(hasVideo ? -_rerollAdsButton.LocalPosition.X : 0);
        _rerollPrice.Value = $"{price}<s=1.15><q=Gems></s>";
        PlaceBeside(recycler.Position, MathF.Min(1, recycler.WorldScale.X));
        Appear(tokenData).Forget();
    }

    public void UpdateTokenIcon(TokenData tokenData) => SwapIcon(tokenData).Forget();

    public async Task Close()
    {
        // A running video has to end first, because its payment must still reach the listeners.
        await _video.WaitAsync(Alive);
        if (!_isShown)
            return;
        _isShown = false;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        _getTokenButton.StopPunch();
        await _animations.DoHide(0).WaitAsync(Alive);
        if (Alive.IsCancellationRequested)
            return;
        Closed.Raise();
        UIPool.Release(this);
    }

    public void OnReleased()
    {
        (GetButtonClicked, RerollCalled, Closed, _isShown) = (null, null, null, false);
        _tokenIcon.Cancel();
        _tokenIcon.Transform.SetLocalScaleXY(1);
        _animations.Hide();
    }

    protected override void OnWake()
    {
        _getTokenButton.Click += Take;
        _rerollButton.Click += RerollForGems;
        _rerollAdsButton.Click += () => (_video = RerollForVideo()).Forget();
        _backCollider.Click += () => Close().Forget();
        _animations.Hide();
    }

    /// <param name="scale">The scale of the board, which shrinks on low screens.</param>
    private void PlaceBeside(Vector3 place, float scale)
    {
        var onScreen = CameraManager.GetCamera(Object.Layer, true)!.WorldToViewport(place);
        var (side, shift) = (onScreen.Y <= 0.5f ? 1 : -1, onScreen.X < 0.15f ? 2 : onScreen.X > 0.85f ? -2 : 0);
        var cut = CanReroll ? 0 : RerollsHeight;
        var farthest = Reach - scale * _background.Size.X / 2;
        var x = (Math.Clamp(place.X + scale * shift, -farthest, farthest) - place.X) / scale;
        Transform.SetLocalScaleXY(scale).Position = Vector3.Zero;
        _container.Position = place + new Vector3(0, scale * side * TooltipOffsetY, TooltipOffsetZ);
        _triangle.LocalAngles = new(0, 0, side * 90);
        _panel.SetLocalPositionXY(new Vector2(x, side * (PanelOffsetY - cut / 2)));
        _background.Size = _background.Size with { Y = PanelHeight - cut };
        _content.SetLocalPositionY(-cut / 2);
    }

    private async Task Appear(TokenData token)
    {
        await _tokenIcon.LoadIcon(token.Type, token.Level, IconSize).WaitAsync(Alive);
        if (!_isShown)
            return;
        _animations.DoShow(0).Forget();
        _getTokenButton.StartPunch(PunchDelay);
    }

    private async Task SwapIcon(TokenData token)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        await ChangeIcon(0, 0.2f, Eases.InBack);
        await _tokenIcon.LoadIcon(token.Type, token.Level, IconSize).WaitAsync(Alive);
        Sounds.Merge.m_obj_add.PlaySound();
        await ChangeIcon(1, 0.3f, Eases.OutBack);

        Task ChangeIcon(float to, float seconds, Ease ease)
        {
            _tokenIcon.DOFade(to, seconds, multiply: true);
            return _tokenIcon.Transform.DOScaleXY(to, seconds).With(ease).Completed(Alive);
        }
    }

    private void Take()
    {
        if (!_isShown)
            return;
        GetButtonClicked.Raise();
        Close().Forget();
    }

    private void RerollForGems()
    {
        if (!_isShown)
            return;
        DataFolder.WriteTogether();
        if (PlayerDataManager.TrySpend(_price, RerollCurrency, GamePlacement.TokenRecycler_Reroll, CurrencyBarUpdateType.Apply))
        {
            RerollCalled.Raise();
            return;
        }
        Close().Forget();
        PlayerDataManager.OpenNotEnoughPopup(_price, RerollCurrency);
    }

    private async Task RerollForVideo()
    {
        var inUse = Alive;
        if (await AdsManager.ShowRewardWithMessage(RerollVideo, _rerollAdsButton.Transform) && !inUse.IsCancellationRequested)
            RerollCalled.Raise();
    }
}

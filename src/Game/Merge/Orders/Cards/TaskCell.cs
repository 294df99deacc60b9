/*
 * Binds a pooled card cell to one wanted token and keeps its tick, background and sale tag in step
 * with the board and the shop. Init must come first, since it supplies the target and the game
 * controller that the sale check and taps rely on. After that, UpdateState drives the tick, while
 * shop events refresh only the tag. Release and destruction both end the shop subscriptions.
 */
using Lumora.Data;
using Lumora.Shop;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>One wanted token on the card of an order. It is green and ticked while the board has that token.</summary>
public sealed class TaskCell : ListElement, IClickable, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "TaskCell";
    private const float IconSize = 1.05f, FadeTime = 0.15f;

    [Stored] private Image _uncompletedBackground = null!, _completedBackground = null!;
    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private Image _check = null!;
    [Stored] private SceneObject? _saleTag;

    private GameController _gameController = null!;
    private Tween? _fade, _bounce;

    public TaskTargetData Data { get; private set; } = null!;
    public TokenSpriteElement Icon => _icon;
    /// <summary>
    /// The tick's own active flag is the only record of the completed state, so hiding the tick
    /// also resets that state.
    /// </summary>
    public bool IsChecked => _check.Object.ActiveSelf;
    public bool IsTokenOnSale => ConstantsConfig.IsTokenSaleTagEnabled && ShopDataManager.IsTokenOnSale(_gameController.GameId, Data.TokenType, Data.Level);

    public void Init(TaskTargetData data, GameController gameController)
    {
        _gameController = gameController;
        // Removing a handler that is absent does nothing, so a repeated Init still leaves one
        // subscription per event.
        StopFollowingSale();
        ShopDataManager.TokensCategoryUpdated += UpdateTagState;
        ShopDataManager.TokenItemPurchased += UpdateTagState;
        _uncompletedBackground.SetAlpha(1);
        _completedBackground.SetAlpha(0);
        UpdateData(data);
    }

    public void UpdateData(TaskTargetData data)
    {
        Data = data;
        _icon.LoadIcon(data.TokenType, data.Level, IconSize).Forget();
    }

    public void UpdateState(bool isCompleted)
    {
        // Only a change restarts the animation; a repeated call with the same state just refreshes
        // the tag.
        if (isCompleted != IsChecked)
        {
            _check.Object.SetActive(isCompleted);
            _check.Transform.SetLocalScaleXY(0.4f);
            _fade?.Kill();
            _fade = new Sequence()
                .Join(_uncompletedBackground.DOFade(isCompleted ? 0 : 1, FadeTime))
                .Join(_completedBackground.DOFade(isCompleted ? 1 : 0, FadeTime))
                .Join(_check.Transform.DOScaleXY(1, 0.2f).With(Eases.OutBack))
                .BindTo(this);
        }
        UpdateTagState();
    }

    public void UpdateTagState()
    {
        if (_saleTag != null)
            _saleTag.SetActive(!IsChecked && IsTokenOnSale);
    }

    /// <summary>Lets the cell bounce when a token lands in it.</summary>
    public void Bounce()
    {
        // Completing the running bounce restores the resting scale before it is read. At 0.74 the
        // cell dips to 0.666 and returns; a bounce merely cut off at 0.67 would make 0.67 the new
        // resting size.
        _bounce?.Kill(complete: true);
        var scale = Scale.X;
        _bounce = new Sequence().Append(Transform.DOScaleXY(scale * 0.9f, 0.1f)).Append(Transform.DOScaleXY(scale, 0.1f)).BindTo(this);
    }

    public void OnClick()
    {
        _gameController.OnTokenViewed(Data.TokenType, Data.Level);
        TokenInfoMessageBox.Show(Data.TokenType, Data.Level);
    }

    public void OnReceived()
    {
        _check.Object.SetActive(false);
        if (_saleTag != null)
            _saleTag.SetActive(false);
    }

    public void OnReleased()
    {
        _icon.Cancel();
        StopFollowingSale();
    }

    protected override void OnDestroy() => StopFollowingSale();

    private void StopFollowingSale()
    {
        // These events are static and would otherwise keep calling a cell that is back in the
        // pool.
        ShopDataManager.TokensCategoryUpdated -= UpdateTagState;
        ShopDataManager.TokenItemPurchased -= UpdateTagState;
    }
}

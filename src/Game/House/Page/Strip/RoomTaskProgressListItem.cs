/*
 * Init binds a pooled item to one reward, sets its paid or open look and loads the icon in the
 * background. DoComplete later plays the payment: a RoomReward grows its box and waits for the
 * loot box popup, while other rewards end as a check mark, currency after a flight to its counter.
 * The popup event is static and outlives the item's use, so both release and destruction drop the
 * handler.
 */
using System.Globalization;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.House;

/// <summary>The stretch of the strip up to one reward, with that reward at its end. It shows how the reward is paid, and does not pay it.</summary>
public sealed class RoomTaskProgressListItem : ListElement, Velmoran.ObjectPool.IReleasable
{
    private const float FadeTime = 0.2f;

    [Stored] private ParticleSystem _glowVfx = null!;
    [Stored] private Transform _iconContainer = null!;
    [Stored] private Image _imageReward = null!, _imageCheck = null!;
    [Stored] private Text _label = null!;
    [Stored] private Sprite _tiktokRewardIcon = null!, _roomBoxRewardIcon = null!, _miniGameRewardIcon = null!;

    public BaseReward Reward { get; private set; } = null!;
    public bool IsCompleted { get; private set; }
    public Vector3 IconPosition => _imageReward.Transform.Position;

    public void Init(Room room, BaseReward reward, float itemWidth)
    {
        Reward = reward;
        Size = Size with { X = itemWidth };
        // Half the width from the item's middle is its end: 1.825 for a width of 3.65.
        _iconContainer.SetLocalPositionX(itemWidth / 2);
        SetCompleted(HouseDataManager.IsRewardCollected(room, reward.ID));
        LoadIcon().Forget();
    }

    /// <summary>
    /// Only PayOut sets IsCompleted. After PresentBox it stays false until the next Init.
    /// </summary>
    public Task DoComplete() => (Reward is RoomReward ? PresentBox() : PayOut()).DoneWith(Alive);

    public void OnReleased() => BasePopup.OpenStart -= OnPopupOpenStart;

    protected override void OnDestroy() => OnReleased();

    private void SetCompleted(bool isCompleted)
    {
        IsCompleted = isCompleted;
        _label.Object.SetActive(!isCompleted);
        _imageReward.Object.SetActive(!isCompleted);
        _imageCheck.Object.SetActive(isCompleted);
        // PresentBox leaves the picture enlarged, and a pooled item would carry that scale to its
        // next reward.
        _imageReward.Transform.LocalScale = _imageCheck.Transform.LocalScale = Vector3.One;
    }

    private async Task LoadIcon()
    {
        // The picture stays invisible and the label empty until the sprite is there, since a
        // token's icon is awaited and the item may still hold the last reward's content.
        _imageReward.Color = Color.White with { A = 0 };
        _label.Value = "";
        var (sprite, height) = Reward switch
        {
            MiniGameReward => (_miniGameRewardIcon, 1.6f),
            TikTokReward => (_tiktokRewardIcon, 1.6f),
            RoomReward => (_roomBoxRewardIcon, 2.1f),
            TokenReward token => (await TokenHelper.LoadIcon(token.Type, token.Level, Alive).WaitAsync(Alive), 1.5f),
            CurrencyReward money => (money.Currency.Sprite(), 1.35f),
            _ => (null, 0),
        };
        // An unknown kind of reward also lands here through the default arm, and its item stays
        // without picture and label.
        if (sprite == null)
        {
            Log.Error($"Sprite not found for reward [{Reward}]");
            return;
        }
        _imageReward.Sprite = sprite;
        // Fits the picture to the chosen height and keeps its proportions: 200 by 100 at height
        // 1.6 becomes 3.2 by 1.6.
        _imageReward.Size = _imageReward.NativeSize * height / _imageReward.NativeSize.Y;
        _imageReward.DOFade(1, FadeTime);
        if (Reward is not CurrencyReward { Currency: var currency, Amount: var amount })
            return;
        _label.OutlineData.Color = currency.OutlineColor();
        _label.Value = string.Create(CultureInfo.InvariantCulture, $"+{amount}");
    }

    private async Task PresentBox()
    {
        var alive = Alive;
        Sounds.UI.jingle_win.PlaySound();
        VFX.Get<BasePoolableVfxView>("CompleteRoomGiftVfx")?.Play(_iconContainer.Position);
        // Undoes both the fitting to the strip and the strip's own scale. Native width 4, fitted
        // width 2 and world scale 0.8 give 2.5, and 2 * 2.5 * 0.8 is 4 again.
        var fullSize = _imageReward.NativeSize.X / _imageReward.Size.X / _iconContainer.WorldScale.X;
        await _imageReward.Transform.DOScaleXY(fullSize, 0.2f).After(0.2f).Ended(alive);
        BasePopup.OpenStart += OnPopupOpenStart;
    }

    private void OnPopupOpenStart(BasePopup popup)
    {
        // Other popups leave the handler in place. The first loot box popup removes it, so the box
        // gives way once.
        if (popup is not LootBoxPopup)
            return;
        BasePopup.OpenStart -= OnPopupOpenStart;
        GiveWayTo(popup).Forget();
    }

    /// <summary>Hides the room's box on the strip when the popup that opens this box appears, because the popup shows a box of its own.</summary>
    private async Task GiveWayTo(BasePopup popup)
    {
        // A popup comes from its parking place when its pictures are drawn.
        await Wait.Until(() => popup.Position2D == default, Alive);
        _imageReward.Color = Color.White with { A = 0 };
    }

    private async Task PayOut()
    {
        var alive = Alive;
        _label.Object.SetActive(false);
        if (Reward is CurrencyReward money)
            await Fly(money).WaitAsync(alive);
        // This must precede the last animation, because it activates the check mark and resets its
        // scale.
        SetCompleted(true);
        _glowVfx.Play();
        Sounds.Home.green_check_done.PlaySound();
        await _imageCheck.Transform.Change().Ended(alive);
    }

    private async Task Fly(CurrencyReward reward)
    {
        // Without a counter for the currency the flight is skipped, and PayOut goes on to the
        // check mark.
        if (MainTopBar.Get(reward.Currency) is not { } counter)
            return;
        // Energy borrows the level's place in the top bar for its flight, so the place is returned
        // only after the effects have ended.
        var isEnergy = reward.Currency == Currency.Energy;
        if (isEnergy)
        {
            // A new level may have paid energy meanwhile, and the counter then shows this reward already.
            counter.ShowWithout(reward.Amount);
            await MainTopBar.Instance!.LendLevelsPlace();
        }
        await counter.ApplyWithEffects(IconPosition, LayerHelper.Popup, reward.Amount);
        if (isEnergy)
            await MainTopBar.Instance!.ReturnLevelsPlace();
    }
}

using Lumora.Data;
using Lumora.Online;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>Offers bucks for a video in the flow popup. It shares the day's number of videos with the shop's free pack.</summary>
public sealed class FlowAdsBucksSlot : FreePackSlot
{
    public const RewardAdsPlacement Video = RewardAdsPlacement.add_bucks_in_flow;
    private const float HighlightDelay = 3;

    [Stored] private Text _amountText = null!;
    [Stored] private PunchScaleContainer _punchScale = null!;
    [Stored] private ShinyImageAnimation _buttonShine = null!;
    [Stored] private ParticleSystem _glowVfx = null!, _ringVfx = null!, _itemVfx = null!, _glareVfx = null!;

    private int _amount;
    private Tween? _glare;

    /// <summary>Raised when the bucks are credited and may fly from that place. Input stays blocked until the handler's task has ended.</summary>
    public event Func<Vector3, Task>? Earned;

    public override bool IsAd => FreePackController is { IsAdsAvailable: true };
    public bool IsOnCooldown => FreePackController is not { IsOnCooldown: false };

    /// <summary>Shows the offer without effects, which begin with <see cref="Invite"/>.</summary>
    public void Init(PurchaseConfig.FlowPopupSlotsParam slotsParam, int currencyLack)
    {
        FreePackController = FreePacksManager.Add(slotsParam, isFlow: true);
        _amount = slotsParam.GetRewardAmount(currencyLack);
        _amountText.ShowAmount(_amount, Currency.Bucks);
        Analytics.TrackRewardedOffer(Video);
        ShowState();
        StopVfx(withAnimation: false);
    }

    public void Invite()
    {
        if (!IsOnCooldown)
            PlayVFX();
    }

    /// <summary>Gives the counter of videos back to the shop, so that the free pack and its badge are shown there again.</summary>
    public void Leave()
    {
        StopVfx(withAnimation: false);
        if (FreePackController?.Product is FreePackProduct shared)
            FreePacksManager.Add(shared, isFlow: false);
        FreePackController = null;
    }

    public override void StopVfx(bool withAnimation)
    {
        _glare?.Kill();
        foreach (var effect in (ParticleSystem[])[_glowVfx, _ringVfx, _itemVfx, _glareVfx])
            effect.Stop(clear: !withAnimation);
        _punchScale.StopPunch(scale: true);
        _buttonShine.StopShine();
        _buttonShine.Reset();
    }

    protected override void OnWake()
    {
        Button.Click += () => Watch().Forget();
        _punchScale.Scaled += () => _ringVfx.Play();
    }

    protected override void SetInfoView() => Button.Collider!.Enabled = IsAd;

    protected override void PlayVFX()
    {
        _punchScale.StartPunch(HighlightDelay);
        _buttonShine.StartShine(HighlightDelay);
        _glowVfx.Play();
        _itemVfx.Play();
        _glare?.Kill();
        _glare = new Sequence().Call(() => _glareVfx.Play()).Interval(Chance.Range(1.2f, 3f)).Loop(-1).BindTo(this);
    }

    private async Task Watch()
    {
        if (IsOnCooldown)
            return;
        using var input = new BlockerScope(LayerHelper.Popup, true);
        var (use, amount, from) = (Alive, _amount, Button.Position);
        // The video is counted before it plays, because one that is broken off counts too.
        FreePackController!.OnRewardCollected();
        if (!await AdsManager.ShowRewardWithMessage(Video, Transform))
            return;

        DataFolder.WriteTogether();
        ShopDataManager.OnFlowPopupAdsUsed();
        PlayerDataManager.Receive(amount, Currency.Bucks, GamePlacement.FlowPopup_Bucks, use.IsCancellationRequested ? CurrencyBarUpdateType.Apply : CurrencyBarUpdateType.None);
        if (!use.IsCancellationRequested && Earned is not null)
            await Earned(from);
    }
}

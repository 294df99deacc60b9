using Lumora.Data;
using Lumora.Online;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>The flow popup's bucks for a video. It shares the day's videos with the shop's free pack.</summary>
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

    /// <summary>The bucks are credited and may fly from this place. Input stays blocked until the answer is done.</summary>
    public event Func<Vector3, Task>? Earned;

    public override bool IsAd => FreePackController is { IsAdsAvailable: true };
    public bool IsOnCooldown => FreePackController is not { IsOnCooldown: false };

    /// <summary>It stays calm until <see cref="Invite"/>.</summary>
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

    /// <summary>Hands the counter back to the shop, whose free reward and badge are there again.</summary>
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
        // Before the video: one that is broken off counts too.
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

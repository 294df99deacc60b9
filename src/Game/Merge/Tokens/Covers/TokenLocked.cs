using Lumora.Data;
using Lumora.Localization;
using Lumora.Online;

namespace Lumora.Merge;

/// <summary>A token in a web, which cannot be moved. It is freed by merging an equal token onto it, for gems, or for a video.</summary>
public sealed class TokenLocked : Token
{
    [Stored] private Material _oldMaterial = null!, _newMaterial = null!;
    [Stored] private float _oldAlpha, _newAlpha;

    /// <summary>Raised when the player has paid for removing the web.</summary>
    public static event Action<Token>? WebRemoveCalled;

    public override bool IsActive => false;
    public override bool CanDrag => false;
    public LockedTokenModifier? LockedModifier => TokenData.Modifiers.OfType<LockedTokenModifier>().FirstOrDefault();

    private static bool IsUnlockAllowed => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.WebUnlock);

    public override void Init(TokenData tokenData, GameController gameController)
    {
        (Icon.Icon.Material, Icon.BaseAlpha) = ConstantsConfig.MergeArtConfig.UseNewWebTokens ? (_newMaterial, _newAlpha) : (_oldMaterial, _oldAlpha);
        Icon.SetAlpha(Icon.BaseAlpha);
        base.Init(tokenData, gameController);
    }

    public override ButtonsFlowParams? GetInfoPanelParams()
    {
        if (LockedModifier is not { IsRemovable: true } || !IsUnlockAllowed || TokenConfig is not TokenConfig { WebRemovingParams: { } removal })
            return null;
        if (removal.AdsUnlock)
            Analytics.TrackRewardedOffer(RewardAdsPlacement.merge_web_remove);
        return new()
        {
            MainButtonParams = new() { Title = Texts.Common.Unlock, ButtonText = $"{removal.Cost}", IconSpriteKey = "Currency/Gems", ClickCallback = () => CurrencyUnlock(removal.Cost) },
            AdsButtonParams = removal.AdsUnlock && RewardAdsPlacement.merge_web_remove.IsAvailable() ? new(Texts.Common.Unlock, () => AdsUnlock().Forget()) : null,
        };
    }

    public override string ToolTip() => Texts.ToolTip.MergeWithWeb;

    private void CurrencyUnlock(int cost)
    {
        // The panel fades out only after the web has gone, and its button can be pressed once more until then.
        if (Alive.IsCancellationRequested)
            return;
        DataFolder.WriteTogether();
        if (PlayerDataManager.TrySpend(cost, Currency.Gems, GamePlacement.Merge_WebRemove, CurrencyBarUpdateType.Apply))
            WebRemoveCalled.Raise(this);
        else
            PlayerDataManager.OpenNotEnoughPopup(cost, Currency.Gems);
    }

    private async Task AdsUnlock()
    {
        if (await WatchVideo(RewardAdsPlacement.merge_web_remove))
            WebRemoveCalled.Raise(this);
    }
}

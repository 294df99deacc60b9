using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>An offer of tokens, which go to the board's rewards. It comes only when the token's picture is on the device.</summary>
public abstract class TokenDynamicOffer(DynamicOfferData data) : BaseDynamicOffer(data)
{
    private bool _isTokenDownloaded;

    public TokenType TokenType { get; private set; } = TokenType.Accessories;
    public int TokenLevel { get; private set; } = 1;

    public override bool IsAvailable => _isTokenDownloaded && base.IsAvailable;

    public sealed override async Task RecalculateData()
    {
        (RewardCount, GemsPrice, Weight, _isTokenDownloaded) = (0, 0, 0, false);
        if (Choose() is not { } choice)
            return;
        (TokenType, TokenLevel, RewardCount, GemsPrice) = choice;
        Weight = Data.DefaultWeight;
        _isTokenDownloaded = await IsPictureOnDevice();
    }

    public override Task ApplyReward(Transform from)
    {
        GameContainer.MergeRewardManager.AddRewards(new(TokenType, TokenLevel), RewardCount);
        return Task.CompletedTask;
    }

    /// <summary>Chooses the token. Returns null when the parameters cannot be read, or when there is nothing to offer.</summary>
    protected abstract (TokenType Type, int Level, int Count, int Price)? Choose();

    private async Task<bool> IsPictureOnDevice()
    {
        try
        {
            return await TokenHelper.IsIconDownloaded(TokenType, TokenLevel);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // Such a picture does not exist at all. The other offers must still get their turn.
            return false;
        }
    }
}

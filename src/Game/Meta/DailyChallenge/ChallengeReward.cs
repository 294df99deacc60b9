using System.Globalization;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>A reward of tokens or of a currency. If both switches are set, it is the tokens.</summary>
public sealed class ChallengeReward
{
    public DailyTokenReward TokenReward = new();
    public DailyCurrencyReward CurrencyReward = new();
    public bool IsToken;
    public bool IsCurrency;

    public int Amount => IsToken ? TokenReward.Amount : IsCurrency ? CurrencyReward.Amount : 0;

    public string GetAmountText() => IsToken || IsCurrency ? Amount.ToString(IsToken ? "\\x#" : "+#", CultureInfo.InvariantCulture) : "";

    /// <param name="isTask">Whether a task pays the reward. It then has the plain icon of its currency, and otherwise a richer one.</param>
    public async Task<Sprite?> LoadIcon(bool isTask, CancellationToken cancellationToken = default)
    {
        if (IsToken)
            return await TokenHelper.LoadIcon(TokenReward.Type, TokenReward.Level, cancellationToken);
        if (!IsCurrency)
            return null;
        return isTask ? CurrencyReward.Type.Sprite() : DailyChallengesConfig.GetCurrencySprite(CurrencyReward.Type);
    }
}

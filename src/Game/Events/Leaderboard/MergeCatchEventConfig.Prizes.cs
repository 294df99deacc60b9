using Lumora.Merge;

namespace Lumora.Events;

// What a place wins, on the leaderboard of the butterflies and on that of the cup.
public sealed partial class MergeCatchEventConfig
{
    /// <summary>The prize of a place on a leaderboard: tokens or an amount of a currency.</summary>
    public abstract class Prize
    {
        [Stored] private CurrencyReward _currencyReward = new();
        [Stored] private TokenReward _tokenReward = new();

        public CurrencyReward CurrencyReward => _currencyReward;
        public TokenReward TokenReward => _tokenReward;
        public bool HasCurrencyReward => _currencyReward.Amount > 0;
        public bool HasTokenReward => _tokenReward.TokenAmount > 0;
    }

    public sealed class CurrencyReward
    {
        [Stored] private Currency _currency;
        [Stored] private int _amount;

        public CurrencyReward() { }
        public CurrencyReward(Currency currency, int amount) => (_currency, _amount) = (currency, amount);

        public Currency Currency => _currency;
        public int Amount => _amount;
    }

    public sealed class TokenReward
    {
        [Stored] private TokenType _tokenType;
        [Stored] private int _tokenLevel, _tokenAmount;

        public TokenReward() { }
        public TokenReward(TokenType type, int level, int amount) => (_tokenType, _tokenLevel, _tokenAmount) = (type, level, amount);

        public TokenType TokenType => _tokenType;
        public int TokenLevel => _tokenLevel;
        public int TokenAmount => _tokenAmount;
    }
}

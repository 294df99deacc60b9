namespace Lumora.Merge;

/// <summary>Which tokens appear in bubbles, and on what terms.</summary>
public sealed class BubbleTokenConfig
{
    [Stored] private BubbleUnlockParams[] _bubbleLevels = [];

    public BubbleUnlockParams? GetConfig(TokenType type, int level) => Array.Find(_bubbleLevels, bubble => bubble.Token.Is(type, level));

    /// <summary>The terms on which one token appears in a bubble. Chances run from 0 to 1.</summary>
    public sealed class BubbleUnlockParams
    {
        [Stored] private BaseTokenData _token = new();
        [Stored] private int _unlockPrice;
        [Stored] private float _appearChance;
        [Stored] private int _timer;
        [Stored] private BaseTokenData? _tokenToDrop;
        [Stored] private float _dropChance;

        public BaseTokenData Token => _token;
        /// <summary>The price in gems for opening the bubble.</summary>
        public int UnlockPrice => _unlockPrice;
        public float AppearChance => _appearChance;
        /// <summary>The time until the bubble bursts, in seconds.</summary>
        public int Timer => _timer;
        /// <summary>The token that a burst bubble may leave behind.</summary>
        public BaseTokenData? TokenToDrop => _tokenToDrop;
        public float DropChance => _dropChance;
    }
}

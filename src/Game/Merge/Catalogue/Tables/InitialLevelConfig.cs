/*
 * Turns a stored layout into the tokens of a new board. GetLevel walks the cells, lets each entry
 * create its token through the catalogue, and writes the position into it. Empty cells and unknown
 * tokens are left out, so the result can be shorter than the layout.
 */
namespace Lumora.Merge;

/// <summary>Provides the tokens of a new board.</summary>
public interface IInitialFieldProvider
{
    TokenData[] GetInitialLevel();
}

/// <summary>The first layout of a board, column by column from the left and each column from the top.</summary>
public sealed class InitialLevelConfig
{
    [Stored] private List<SerializableList?> _tokens = [];

    public TokenData[] GetLevel()
    {
        var tokens = new List<TokenData>();
        for (var i = 0; i < _tokens.Count; i++)
            for (var j = 0; j < MergeGrid.CurrentGridHeight; j++)
                if (At(i, j)?.Create() is { } token)
                {
                    (token.I, token.J) = (i, j);
                    tokens.Add(token);
                }
        return [.. tokens];
    }

    public InitialTokenState GetInitialTokenState(int i, int j) => At(i, j)?.State ?? InitialTokenState.Default;

    /// <summary>
    /// Null for a missing column, a short column or an empty entry, so layouts may be ragged.
    /// </summary>
    private InitialTokenData? At(int i, int j) => _tokens.ElementAtOrDefault(i)?.Items.ElementAtOrDefault(j);

    public sealed class SerializableList
    {
        [Stored] private List<InitialTokenData?> _items = [];

        public List<InitialTokenData?> Items => _items;
    }

    public sealed class InitialTokenData
    {
        [Stored] private TokenType _type;
        [Stored] private int _level;
        [Stored] private InitialTokenState _state = InitialTokenState.Default;

        public InitialTokenState State => _state;

        internal TokenData? Create()
        {
            if (_type == TokenType.Empty)
                return null;
            if (TokensConfig.GetConfig(_type, _level) is not { } config)
            {
                Log.Warning($"Token config not found for {_type} {_level}");
                return null;
            }

            var token = config.CreateData();
            // A boxed token gets the web too. Only a plain token whose settings allow it has a
            // removable web.
            if (_state is InitialTokenState.Frozen or InitialTokenState.Box)
                token.PushModifier(new LockedTokenModifier { IsRemovable = config is TokenConfig { WebRemovingParams.IsRemovable: true } });
            // Pushed after the web, so that the box lies around it.
            if (_state is InitialTokenState.Box)
                token.PushModifier(new BoxedTokenModifier());
            return token;
        }
    }
}

using System.Diagnostics.CodeAnalysis;
using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Lets a token show the name and picture of another.</summary>
public sealed class TokenReplacementConfig
{
    [Stored] private TokenReplacementPair[]? _replacementPairs;

    private Dictionary<(TokenType, int), BaseTokenInfoConfig> _cache = [];

    /// <summary>Changed pairs count only from here on. Of two pairs for one token the later one holds.</summary>
    public void Init()
    {
        _cache = [];
        foreach (var pair in _replacementPairs ?? [])
            if (pair is { From: { } from, To: { } to })
                _cache[(from.Type, from.Level)] = to;
    }

    public bool TryGetValue(TokenType type, int level, [NotNullWhen(true)] out BaseTokenInfoConfig? found)
    {
        found = _cache.TryGetValue((type, level), out var target) ? new(target.Type, target.Level) : null;
        return found is not null;
    }
}

public sealed class TokenReplacementPair
{
    [Stored] private BaseTokenInfoConfig? _from;
    [Stored] private BaseTokenInfoConfig? _to;

    public BaseTokenInfoConfig? From => _from;
    public BaseTokenInfoConfig? To => _to;
}

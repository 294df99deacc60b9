using System.Diagnostics.CodeAnalysis;
using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Lets tokens show the names and pictures of others.</summary>
public sealed class TokenReplacementConfig
{
    [Stored] private TokenReplacementPair[]? _replacementPairs;

    private Dictionary<(TokenType, int), BaseTokenInfoConfig> _cache = [];

    /// <summary>Takes over the pairs of the settings, which have no effect before this. If two pairs replace one token, the later one
    /// counts.</summary>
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

namespace Lumora.Merge;

/// <summary>A kind of token that other tokens come out of.</summary>
public interface IProducerConfig
{
    ChildItem[] ChildItems { get; }

    /// <summary>The catalogue's own record, not to be changed. Null when no entry has a weight.</summary>
    BaseTokenData? GetRandom();
}

/// <summary>What makes a token a generator, anywhere in the game.</summary>
public interface IParentConfig : IProducerConfig;

public interface ILootBoxConfig : IProducerConfig;

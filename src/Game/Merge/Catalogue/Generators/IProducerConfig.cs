namespace Lumora.Merge;

/// <summary>A kind of token that other tokens come out of.</summary>
public interface IProducerConfig
{
    ChildItem[] ChildItems { get; }

    /// <summary>Draws a product. It is the catalogue's own record and must not be changed. Null when no entry has a weight.</summary>
    BaseTokenData? GetRandom();
}

/// <summary>Marks the settings of a generator. The whole game tells generators by this interface.</summary>
public interface IParentConfig : IProducerConfig;

public interface ILootBoxConfig : IProducerConfig;

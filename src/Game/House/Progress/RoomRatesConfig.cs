namespace Lumora.House;

/// <summary>What each style of furniture counts in a room's rating.</summary>
public sealed class RoomRatesConfig
{
    [Stored] private float[] _tierRates = [];

    public float GetRate(int tier) => _tierRates.ElementAtOrDefault(tier);
}

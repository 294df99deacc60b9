namespace Lumora.House;

/// <summary>How many stars each style of furniture adds to a room's rating.</summary>
public sealed class RoomRatesConfig
{
    [Stored] private float[] _tierRates = [];

    /// <summary>The highest rating that a room can reach, in stars.</summary>
    public float MaxRate => _tierRates.Append(1).Max();

    public float GetRate(int tier) => _tierRates.ElementAtOrDefault(tier);
}

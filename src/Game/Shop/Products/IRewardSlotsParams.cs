using System.Globalization;

namespace Lumora.Shop;

/// <summary>A currency that the player can get for videos a few times a day.</summary>
public interface IRewardSlotsParams : IReadFromFile
{
    string Id { get; }
    int DailyAdRewardsCount { get; }
    /// <summary>The pause between two videos.</summary>
    TimeSpan AdTimer { get; }
    Currency Currency { get; }

    /// <summary>Reads a pause, which settings write as a time of day: "00:30:00".</summary>
    internal static TimeSpan ParseTimer(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture).TimeOfDay;

    void IReadFromFile.OnAfterDeserialize() => _ = AdTimer;
}

using Lumora.Localization;

namespace Lumora.Events;

// Settings of the neighbours on the leaderboard. The cup has settings of the same types.
public sealed partial class MergeCatchEventConfig
{
    public sealed class BotNamesConfig
    {
        [Stored] private SystemLanguage _language;
        [Stored] private string[] _names = [];

        public SystemLanguage Language => _language;
        public string[] Names => _names;
    }

    public sealed class BotsParamsConfig : IReadFromFile
    {
        [Stored] private int _hoursUpdateTime;
        [Stored] private BotParamsConfig[] _botParamsConfigs = [];

        /// <summary>The interval at which the neighbours' scores grow, in hours.</summary>
        public int HoursUpdateTime => Math.Max(_hoursUpdateTime, 1);
        /// <summary>The settings by which each neighbour's score grows, with one entry for each neighbour.</summary>
        public BotParamsConfig[] BotParamsConfigs => _botParamsConfigs;

        public void OnAfterDeserialize() => _ = SettingsTime.Hours(_hoursUpdateTime);
    }

    /// <summary>
    /// How much a neighbour's score grows at each interval: by a random amount between A and B, and by a random share between Y and Z of what the
    /// player has gained.
    /// </summary>
    public sealed class BotParamsConfig
    {
        [Stored] private float _y, _z, _a, _b;
        [Stored] private int _initialScore;

        public float Y => _y;
        public float Z => _z;
        public float A => _a;
        public float B => _b;
        public int InitialScore => _initialScore;
    }
}

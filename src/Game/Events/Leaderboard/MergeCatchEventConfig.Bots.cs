using Lumora.Localization;

namespace Lumora.Events;

// The neighbours: the cup has some of its own kind.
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

        /// <summary>They count on once in each such period.</summary>
        public int HoursUpdateTime => Math.Max(_hoursUpdateTime, 1);
        /// <summary>One for each neighbour.</summary>
        public BotParamsConfig[] BotParamsConfigs => _botParamsConfigs;

        public void OnAfterDeserialize() => _ = SettingsTime.Hours(_hoursUpdateTime);
    }

    /// <summary>How diligent a neighbour is: by herself (A to B a period), and for love of company (Y to Z of what the player gains).</summary>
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

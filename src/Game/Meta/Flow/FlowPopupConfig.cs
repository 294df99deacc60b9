namespace Lumora.Meta;

/// <summary>The settings of the popups that tell in three pictures how to get more of something, and lead there.</summary>
public sealed class FlowPopupConfig : JsonSingletonConfigAsset<FlowPopupConfig>
{
    public enum FlowType { Stars = 0, Bucks = 1, Level = 2, Trends = 3, ButterflyEvent = 4, BattlePass = 5, HalloweenEvent = 6, ChampionsCupEvent = 7 }

    [Stored] private SerializedDictionary<FlowType, Flow> _flowConfigs = [];
    [Stored, KeepOnOverwrite] private SerializedDictionary<string, Sprite> _sprites = [];

    public static SerializedDictionary<FlowType, Flow> FlowConfigs => Instance._flowConfigs;
    public static SerializedDictionary<string, Sprite> Sprites => Instance._sprites;

    public sealed class Flow
    {
        [Stored] private FlowType _type;
        [Stored] private FlowParams _params = new();

        public FlowType Type => _type;
        public FlowParams Params => _params;
    }

    /// <summary>What the popup shows for one flow. Title, description and button label are text keys.</summary>
    public sealed class FlowParams
    {
        [Stored] private string _title = "";
        [Stored] private string _description = "";
        [Stored] private List<SlotParams> _slotParams = [];
        [Stored] private string _buttonLabel = "";
        [Stored] private string _pageToOpen = "";
        [Stored] private bool _isEnabled;

        public string Title => _title;
        public string Description => _description;
        public IReadOnlyList<SlotParams> SlotParams => _slotParams;
        public string ButtonLabel => _buttonLabel;
        /// <summary>The class name of the page that the button opens.</summary>
        public string PageToOpen => _pageToOpen;
        public bool IsEnabled => _isEnabled;
    }

    public sealed class SlotParams
    {
        [Stored] private string _spriteId = "";
        [Stored] private string _description = "";

        /// <summary>The key of the step's picture in <see cref="Sprites"/>.</summary>
        public string SpriteId => _spriteId;
        /// <summary>The key of the text that describes the step.</summary>
        public string Description => _description;
    }
}

using Lumora.Heroine;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Meta;

/// <summary>The chapters of missions. A mission names only its type, and gets the next episode or room task that is free.</summary>
public sealed class MissionsConfig : JsonSingletonConfigAsset<MissionsConfig>
{
    [Stored] private SerializedDictionary<int, ChapterConfig> _chapters = [];
    [Stored] private List<string> _episodes = [];
    [Stored, KeepOnOverwrite] private SerializedDictionary<Person, PersonSpritesConfig> _personSprites = [];

    /// <summary>The chapters by number, from 1 without a gap.</summary>
    public static SerializedDictionary<int, ChapterConfig> Chapters => Instance._chapters;
    public static SerializedDictionary<Person, PersonSpritesConfig> PersonSprites => Instance._personSprites;
    /// <summary>The ids of the stories that missions play, in the order of play.</summary>
    public static List<string> Episodes => Instance._episodes.FindAll(static id => !ChoicesReplacementConfig.IsEpisodeRestricted(id));
}

public sealed class ChapterConfig
{
    [Stored] private List<MissionConfig> _missions = [];

    public IReadOnlyList<MissionConfig> Missions => _missions;
}

public sealed class MissionConfig
{
    [Stored] private string _id = "";
    [Stored] private int _chapterStep;
    [Stored] private string _additionalData = "";
    [Stored] private MissionPriceConfig _price = new();
    [Stored] private MissionRewardConfig _reward = new();
    [Stored] private MissionType _missionType;

    /// <summary>The mission's id. It is a decimal number, because the repeat chapters count on from the last one.</summary>
    public string ID => _id;
    public int ChapterStep => _chapterStep;
    /// <summary>The ticket of a trend mission. Other missions have none.</summary>
    public string AdditionalData => _additionalData;
    public MissionPriceConfig Price => _price;
    public MissionRewardConfig Reward => _reward;
    public MissionType MissionType => _missionType;
}

/// <summary>The price of a mission: a currency or, if it names none, tokens. Without either the mission is free.</summary>
public sealed class MissionPriceConfig
{
    [Stored] private GameResource _gameResource;
    [Stored] private MissionTokenData _token = new() { TokenType = TokenType.Unavailable };

    public GameResource GameResource => _gameResource;
    public MissionTokenData Token => _token;
}

public sealed class MissionRewardConfig
{
    [Stored] private GameResource _gameResource;
    [Stored] private List<MissionTokenData> _tokens = [];

    public GameResource GameResource => _gameResource;
    public IReadOnlyList<MissionTokenData> Tokens => _tokens;
}

public sealed class PersonSpritesConfig
{
    [Stored] private Sprite _bigAvatar = null!;
    [Stored] private Sprite _smallAvatar = null!;

    public Sprite BigAvatar => _bigAvatar;
    public Sprite SmallAvatar => _smallAvatar;
}

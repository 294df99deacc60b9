using System.Globalization;
using Lumora.Localization;
using static Lumora.Merge.TaskGenerationSystemConfig;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>
/// The card of an Exit slot on the order strip: a grey customer who comes only when the player has done something away from the board.
/// </summary>
public sealed class GoAwayTaskListElement : BaseTaskListElement, ITaskVisibilityLevel
{
    public const string PoolKey = "GoAwayTaskListElement";

    public sealed class GoAwayData
    {
        [Stored] private Sprite _sprite = null!;
        [Stored] private string _localizationKey = "";

        public Sprite Sprite => _sprite;
        public string Text => TextLocalization.GetTranslations(_localizationKey);
    }

    [Stored] private Image _icon = null!;
    [Stored] private Text _descriptionText = null!, _levelText = null!;
    [Stored] private SerializedDictionary<GoAwaySlotType, GoAwayData> _goAwayDatas = [];

    public SlotData? SlotData { get; private set; }
    public float VisibilityLevel => -1;

    public void Init(SlotData slotData)
    {
        SlotData = slotData;
        SetPerson(GameService.CurrentGameContainer.TaskGenerationSystem.DataManager.TaskCreationHelper.CreatePerson(slotData.Configuration.PersonsPoolId));
        UpdateState(slotData.Configuration);
    }

    /// <summary>
    /// Shows what the player has to do for the customer of the Exit slot. An unknown goal in the settings leaves the card as it is.
    /// </summary>
    public void UpdateState(SlotConfiguration configuration)
    {
        if (!Enum.TryParse(configuration.Reward, out GoAwaySlotType goal) || !_goAwayDatas.TryGetValue(goal, out var look))
            return;
        _icon.Sprite = look.Sprite;
        _descriptionText.Value = look.Text;
        _levelText.Value = configuration.TargetLevel.ToString(CultureInfo.InvariantCulture);
        _levelText.Object.SetActive(goal == GoAwaySlotType.Level);
    }
}

using Lumora.Data;

namespace Lumora.Tutorials;

// What the player has been taught, and so which parts of the screen may show.
public static partial class TutorialController
{
    private static bool _isDecorAvailable = true;
    private static HashSet<TutorialId>? _takenAsKnown;

    public static event Action<bool>? IsDecoreAvailableChanged;

    /// <summary>The game cannot be played without what lessons open, and no lesson in the game's list teaches these yet.</summary>
    public static HashSet<TutorialId> TakenAsKnown =>
        _takenAsKnown ??= [.. Enum.GetValues<TutorialId>().Except(GameConfig.GetTutorialRunners().SelectMany(static lesson => lesson.Teaches))];

    /// <summary>The same in the flows with missions and without a board.</summary>
    public static HashSet<TutorialId> TakenAsKnownInOtherFlows { get; } =
    [
        TutorialId.Shop, TutorialId.ShopBoosters, TutorialId.BattlePass,
    ];

    /// <summary>Whether running out of energy opens the energy popup even when none can be bought.</summary>
    public static bool IsEnergyPopupAvailable { get; set; } = true;

    public static bool IsStarsBarAvailable => IsStepCompleted(TutorialId.Merge);
    public static bool IsGemsBarAvailable => IsStepCompleted(TutorialId.Gems);
    public static bool IsBucksBarAvailable => IsStepCompleted(TutorialId.Bucks);
    public static bool IsFollowersBarAvailable => IsStepCompleted(ConstantsConfig.IsLinearFlow ? TutorialId.IntroCartoonStory2 : TutorialId.Decor);
    public static bool IsEnergyBarAvailable => IsStepCompleted(ConstantsConfig.IsLinearFlow ? TutorialId.IntroCartoonStory2 : TutorialId.Merge);
    public static bool IsSettingsButtonBarAvailable => IsStepCompleted(TutorialId.IntroCartoonStory2);
    public static bool IsLoadingHouseAvailable => IsStepCompleted(TutorialId.IntroCartoonStory2);
    public static bool IsChatNotificationAvailable => true;

    /// <summary>Her story is told in one go until she stands in her hall: between its parts falls a plain dark curtain.</summary>
    public static bool IsInOpening => !IsStepCompleted(TutorialId.IntroCartoonStory2);

    public static bool IsDecorAvailable
    {
        get => _isDecorAvailable && (IsStepCompleted(TutorialId.Decor) || CurrentTutorialId == TutorialId.Decor);
        set
        {
            _isDecorAvailable = value;
            IsDecoreAvailableChanged.Raise(value);
        }
    }

    public static bool IsStepCompleted(TutorialId id) => id == TutorialId.None
        || (ConstantsConfig.IsDefaultFlow ? TakenAsKnown : TakenAsKnownInOtherFlows).Contains(id)
        || TutorialDataManager.IsTutorialStepCompleted(id);
}

namespace Lumora.Tutorials;

// This part of the class has what every feature may ask: whether a lesson runs, and what the player has been taught.
public static partial class TutorialController
{
    private static bool _isDecorAvailable = true;

    /// <summary>Raised when a lesson begins.</summary>
    public static event Action<TutorialId>? Started;
    /// <summary>Raised when a lesson has ended. All restrictions are lifted by then, unless another lesson runs.</summary>
    public static event Action<TutorialId>? Complete;
    public static event Action<bool>? IsDecoreAvailableChanged;

    public static TutorialId? CurrentTutorialId { get; set; }
    public static bool IsRunning => CurrentTutorialId.HasValue;

    /// <summary>Whether running out of energy opens the energy popup even when none can be bought.</summary>
    public static bool IsEnergyPopupAvailable { get; set; } = true;

    public static bool IsStarsBarAvailable => IsStepCompleted(TutorialId.Merge);
    public static bool IsGemsBarAvailable => IsStepCompleted(TutorialId.Gems);
    public static bool IsBucksBarAvailable => IsStepCompleted(TutorialId.Bucks);
    public static bool IsSettingsButtonBarAvailable => IsStepCompleted(TutorialId.IntroCartoonStory2);
    public static bool IsLoadingHouseAvailable => IsStepCompleted(TutorialId.IntroCartoonStory2);
    public static bool IsChatNotificationAvailable => true;

    /// <summary>Whether the game is still telling its opening, between whose parts a plain dark screen is shown.</summary>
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

    public static bool IsStepCompleted(TutorialId id) => id == TutorialId.None || TutorialDataManager.IsTutorialStepCompleted(id);
}

using Lumora.Data;

namespace Lumora.Tutorials;

/// <summary>Answers what the player has been taught, and so which parts of the screen may show.</summary>
public static class TutorialController
{
    private static bool _isDecorAvailable = true;

    /// <summary>No lesson runs in this build, so one is over as soon as the record says so.</summary>
    public static event Action<TutorialId>? Complete
    {
        add => TutorialDataManager.Completed += value;
        remove => TutorialDataManager.Completed -= value;
    }

    public static event Action<bool>? IsDecoreAvailableChanged;

    public static event Action<TutorialId>? Started;

    /// <summary>The game cannot be played without what the lessons open, and this build teaches none of them.</summary>
    public static HashSet<TutorialId> TakenAsKnown { get; } = [.. Enum.GetValues<TutorialId>()];

    public static TutorialId? CurrentTutorialId
    {
        get;
        set
        {
            field = value;
            if (value is { } begun)
                Started.Raise(begun);
        }
    }

    public static bool IsRunning => CurrentTutorialId.HasValue;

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

    public static bool IsDecorAvailable
    {
        get => _isDecorAvailable && (IsStepCompleted(TutorialId.Decor) || CurrentTutorialId == TutorialId.Decor);
        set
        {
            _isDecorAvailable = value;
            IsDecoreAvailableChanged.Raise(value);
        }
    }

    public static bool IsStepCompleted(TutorialId id) => id == TutorialId.None || TakenAsKnown.Contains(id) || TutorialDataManager.IsTutorialStepCompleted(id);
}

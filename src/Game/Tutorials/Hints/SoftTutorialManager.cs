using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// Sees to it that an idle player gets the hints of the view in front, and of no other. They step back while a lesson lets
/// touches reach only what it shows, unless the lesson asks for them.
/// </summary>
public static class SoftTutorialManager
{
    private static Dictionary<Type, BaseSoftTutorial> _tutorials = [];
    private static BaseSoftTutorial? _tutorial;
    private static Type? _startedType;
    private static bool _isStarted;
    private static BaseMiniGame? _miniGame;

    /// <summary>One of the steps right after the first scene.</summary>
    public static void Init()
    {
        _tutorials = GetDefaultTutorials();
        BasePage.OpenComplete += static _ => StartForFront();
        BasePage.CloseStart += static page => TryStop(page.Type);
        BasePopup.OpenComplete += static _ => StartForFront();
        BasePopup.CloseStart += static popup =>
        {
            TryStop(popup.Type);
            if (ConstantsConfig.IsDefaultFlow || TutorialController.IsStepCompleted(TutorialId.Merge_2))
                StartForFront();
        };
        BaseMessageBox.OpenComplete += static _ => StartForFront();
        BaseMessageBox.CloseStart += static _ => StartForFront();
        BaseMiniGame.Started += static game =>
        {
            _miniGame = game;
            TryStart(game);
        };
        BaseMiniGame.Destroyed += static game => TryStop(game.GetType());
        TutorialHighLight.TutorialCameraChanged += OnTutorialCameraChanged;
        // The first one keeps the board's hints away also while touches reach everything.
        TutorialController.Complete += static _ =>
        {
            if (_tutorial is null)
                StartForFront();
        };
    }

    /// <summary>For a lesson that leaves the page to the player.</summary>
    public static void ForceStartForCurrentPage() => TryStart(BasePage.TopPage, force: true);

    /// <summary>The same with whatever lies before the page, if that has hints.</summary>
    public static void ForceStartForCurrentView() =>
        _ = TryStart(BaseMessageBox.Top, force: true) || TryStart(BasePopup.Top, force: true) || TryStart(BasePage.TopPage, force: true);

    /// <summary>Until touches reach everything again, or another view comes.</summary>
    public static void Interrupt()
    {
        if (!_isStarted)
            return;
        _isStarted = false;
        _tutorial?.Stop();
    }

    /// <summary>Until another view comes, or this one again.</summary>
    public static void Stop()
    {
        Interrupt();
        _tutorial = null;
    }

    private static Dictionary<Type, BaseSoftTutorial> GetDefaultTutorials() => new()
    {
        [typeof(MergePage)] = new MergePageSoftTutorial<MergePage>(),
        [typeof(EventMergePage)] = new MergePageSoftTutorial<EventMergePage>(),
        [typeof(ChoiceSkinPage)] = new ChoiceSkinPageSoftTutorial(),
        [typeof(RoomPage)] = new DecorPageSoftTutorial(),
        [typeof(ChoicesPage)] = new ChoicePageSoftTutorial(),
        [typeof(StoryCompletePopup)] = new StoryCompletePageSoftTutorial(),
        [typeof(PickOutfitMiniGame)] = new PickOutfitMiniGameSoftTutorial(),
        [typeof(DailyChallengePopup)] = new DailyChallengePopupSoftTutorial(),
        [typeof(CollectionsPopup)] = new CollectionsPopupSoftTutorial(),
        [typeof(DailyRewardPopup)] = new DailyRewardPopupSoftTutorial(),
    };

    /// <summary>False for a view without hints, which leaves those of others alone, and for one that may not show any now.</summary>
    private static bool TryStart(object? view, bool force = false)
    {
        if (view is null || !_tutorials.TryGetValue(view.GetType(), out var tutorial))
            return false;
        Interrupt();
        if (!tutorial.CanStart)
            return false;
        (_tutorial, _startedType) = (tutorial, view.GetType());
        if (force || !TutorialHighLight.IsTutorialCameraEnabled)
            Start();
        return true;
    }

    private static void TryStop(Type type)
    {
        if (type == _startedType)
            Stop();
    }

    private static void Start()
    {
        if (_isStarted || _tutorial is null)
            return;
        _isStarted = true;
        _tutorial.Start();
    }

    /// <summary>Something has come or gone. What closes does not count, and a view without hints keeps those of others away.</summary>
    private static void StartForFront()
    {
        Stop();
        // One that was destroyed would keep its whole scene.
        if (_miniGame == null)
            _miniGame = null;
        if (BaseMessageBox.Top is { ViewState: ViewState.Opening or ViewState.Opened } box)
            TryStart(box);
        else if (BasePopup.Top is { ViewState: ViewState.Opening or ViewState.Opened } popup)
            TryStart(popup);
        else if (!(_miniGame != null && _miniGame.Object.Active && TryStart(_miniGame)) && BasePage.TopPage is { ViewState: ViewState.Open } page)
            TryStart(page);
    }

    private static void OnTutorialCameraChanged(bool isNarrowed)
    {
        if (isNarrowed)
            Interrupt();
        else if (_tutorial is null)
            StartForFront();
        else
            Start();
    }
}

using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// Shows an idle player the hints of the view in front. The hints rest while a lesson restricts what can be touched, unless the lesson asks for them.
/// </summary>
public static class SoftTutorialManager
{
    private static Dictionary<Type, BaseSoftTutorial> _tutorials = [];
    private static BaseSoftTutorial? _tutorial;
    private static Type? _startedType;
    private static bool _isStarted;
    private static BaseMiniGame? _miniGame;

    /// <summary>Creates the hints of all views and begins to follow which view is in front. Called once at the start of the game.</summary>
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
        // The lesson "Merge" keeps the board's hints away even while touches reach everything, so they begin with its end.
        TutorialController.Complete += static _ =>
        {
            if (_tutorial is null)
                StartForFront();
        };
    }

    /// <summary>Shows the page's hints although a lesson runs, for lessons that leave the page to the player.</summary>
    public static void ForceStartForCurrentPage() => TryStart(BasePage.TopPage, force: true);

    /// <summary>Shows the hints of the foremost view that has any, although a lesson runs.</summary>
    public static void ForceStartForCurrentView() =>
        _ = TryStart(BaseMessageBox.Top, force: true) || TryStart(BasePopup.Top, force: true) || TryStart(BasePage.TopPage, force: true);

    /// <summary>Stops the hints until touches reach everything again or another view comes to the front.</summary>
    public static void Interrupt()
    {
        if (!_isStarted)
            return;
        _isStarted = false;
        _tutorial?.Stop();
    }

    /// <summary>Stops the hints until a view comes to the front.</summary>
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

    /// <summary>
    /// Takes over a view's hints, and starts them unless a lesson restricts what can be touched. False if the view shows no hints now.
    /// </summary>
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

    /// <summary>Starts the hints of the foremost view, leaving out views that are closing. Views further back get none.</summary>
    private static void StartForFront()
    {
        Stop();
        // A reference to a destroyed game would keep its whole scene in memory.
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

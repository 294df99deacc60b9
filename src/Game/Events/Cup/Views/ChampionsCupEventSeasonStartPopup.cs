/*
 * OnOpenStart chooses between two layouts, depending on whether joining is denied: a description
 * with a begin button, or a notice that more is to come. Both show the countdown of the timer,
 * which is followed from OnOpenStart until OnCloseComplete. The begin button replaces this popup
 * with the leaderboard.
 */
namespace Lumora.Events;

/// <summary>Tells the player that a season of the cup has begun. If it is too late to join it, the popup says when the next one begins.</summary>
public sealed class ChampionsCupEventSeasonStartPopup : Popup
{
    [Stored] private Text _descriptionText = null!, _comingSoonText = null!, _timerText = null!;
    [Stored] private ShinyButton _beginButton = null!;
    [Stored] private Image _leagueImage = null!;

    private Timer? _timer;

    public ShinyButton BeginButton => _beginButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _beginButton.Click += OnBeginButtonClicked;
    }

    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => _leagueImage.ShowLeague(ChampionsCupEventManager.LeagueType);

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // Read once, so that the texts and the button cannot disagree.
        var isDenied = ChampionsCupEventManager.IsJoiningDenied;
        _comingSoonText.Object.SetActive(isDenied);
        _descriptionText.Object.SetActive(!isDenied);
        _beginButton.Object.SetActive(!isDenied);
        if (!isDenied)
            _beginButton.StartPunch(3);
        // Kept so that OnCloseComplete unsubscribes from the same timer, even if the manager has
        // another by then.
        _timer = ChampionsCupEventManager.Timer;
        // Without a timer the countdown shows a time of zero.
        OnTimerTicked(_timer?.TimeLeft ?? default);
        if (_timer is { } timer)
            timer.Tick += OnTimerTicked;
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _beginButton.StopPunch();
        _leagueImage.HideLeague();
        if (_timer is { } timer)
            timer.Tick -= OnTimerTicked;
        _timer = null;
    }

    private void OnTimerTicked(TimeSpan timeLeft) => _timerText.Value = DateTimeConverter.ToStringAdvancedTimeFormat(timeLeft.TotalSeconds);

    private static void OnBeginButtonClicked() => PopupManager.Open<ChampionsCupEventLeaderboardPopup>(null, closeLast: true);
}

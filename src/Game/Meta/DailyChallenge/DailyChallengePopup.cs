/*
 * Fills itself from DailyChallengeDataManager when it opens, and again when the reset timer
 * elapses while it is open. Fill rewrites the texts, reward and frame and rebuilds the list from
 * recycled rows, so it can run any number of times. The two timer subscriptions made on opening
 * end at different moments: refills stop when closing starts, while the countdown runs on until
 * closing is complete.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Meta;

/// <summary>Shows the tasks of the daily challenge, open ones first, and the reward for all of them together.</summary>
public sealed class DailyChallengePopup : Popup
{
    [Stored] private Text _descriptionText = null!, _progressText = null!, _completedText = null!, _timerText = null!;
    [Stored] private Image _progressImage = null!, _checkImage = null!, _frameGlow = null!;
    [Stored] private ChallengeRewardView _reward = null!;
    [Stored] private VerticalListView _tasksListView = null!;
    [Stored] private ParticleSystem _mainRewardVfx = null!, _frameVfx = null!;

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        DailyChallengeDataManager.ResetTimerTick += OnTick;
        DailyChallengeDataManager.ResetTimerElapsed += Fill;
        Fill();
        _mainRewardVfx.Play();
        Analytics.TrackEvent("daily_challenge_open", "");
    }

    protected override void OnCloseStart()
    {
        // A refill during closing would light the frame again and add fresh rows that nobody has
        // told to hide.
        DailyChallengeDataManager.ResetTimerElapsed -= Fill;
        _mainRewardVfx.Stop(clear: true);
        DimFrame();
        foreach (var line in _tasksListView.Items.OfType<DailyChallengeTaskView>())
            line.Hide();
        TooltipManager.DoHide();
        base.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        DailyChallengeDataManager.ResetTimerTick -= OnTick;
        // The rows stay until now so that the fades begun by Hide can be seen.
        _tasksListView.Clear();
    }

    private void Fill()
    {
        var (challenge, progress) = (DailyChallengeDataManager.CurrentChallenge ?? new(), DailyChallengeDataManager.Progress);
        // Writes the countdown without waiting for the next tick. With no timer it shows zero
        // time.
        OnTick(DailyChallengeDataManager.NextRewardTimer?.TimeLeft ?? default);
        _descriptionText.Value = TextLocalization.GetTranslations(challenge.Description);
        (_progressText.Value, _progressImage.FillAmount) = (progress.Label, progress.Share);
        _progressText.Object.SetActive(!progress.IsFinished);
        _completedText.Object.SetActive(progress.IsFinished);
        _checkImage.Object.SetActive(progress.IsFinished);
        _reward.Show(challenge.Reward, isTask: false).Forget();
        // A refill may replace a finished challenge with an open one, so the glow is put out
        // before progress decides on it.
        DimFrame();
        if (progress.IsFinished)
        {
            _frameVfx.Play();
            _frameGlow.DOFade(1, 0.25f);
        }

        _tasksListView.Clear();
        // Sorting needs every row's VisibilityLevel, so all rows are made and initialised before
        // the first is added. The sort is stable: rows of equal level keep the order of the
        // challenge's keys.
        foreach (var line in challenge.Tasks.Keys.Select(MakeLine).OrderByDescending(static line => line.VisibilityLevel))
            _tasksListView.Add(line);
    }

    private static DailyChallengeTaskView MakeLine(string taskId)
    {
        var line = Recycler.Get<DailyChallengeTaskView>()!;
        line.Init(taskId, animated: false).Forget();
        DailyChallengeDataManager.OnTaskCompletedAmountSeen(taskId);
        return line;
    }

    private void DimFrame()
    {
        _frameVfx.Stop(clear: true);
        _frameGlow.KillTweens();
        _frameGlow.SetAlpha(0);
    }

    private void OnTick(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();
}

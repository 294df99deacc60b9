/*
 * Draws one task in either of two ways, chosen by Init. A row of the popup gets its final look at
 * once; the line over the board starts from the amount last seen, counts up to the present one,
 * swaps the progress bar for the completed look, sends the reward flying and hides itself. Init
 * must run before VisibilityLevel is read, since both looks and the sorting rest on the progress
 * it stores.
 */
using Lumora.Localization;

namespace Lumora.Meta;

/// <summary>One task of the daily challenge: a row of the popup, or the line over the board that ticks the task off.</summary>
public sealed class DailyChallengeTaskView : ListElement
{
    private const float CountTime = 1, FadeTime = 0.2f, TakenAlpha = 0.4f;

    [Stored] private Text _name = null!, _progressText = null!;
    [Stored] private Image _picture = null!, _progressImage = null!, _checkImage = null!;
    /// <summary>The pictures of tasks, by the task's id.</summary>
    [Stored] private SerializedDictionary<string, Sprite> _pictures = [];
    [Stored] private ChallengeRewardView _rewardView = null!;
    [Stored] private BaseUiAnimation _progressAnimation = null!, _completedAnimation = null!, _appearAnimation = null!;
    [Stored] private ParticleSystem _claimVfx = null!;

    private ChallengeProgress _progress;

    /// <summary>Where the row stands in the list: open tasks come before completed ones.</summary>
    public float VisibilityLevel => _progress.IsFinished ? 0 : 1;

    /// <param name="animated">Whether to play as the line over the board, until the reward, which was credited before, has flown.</param>
    public Task Init(string taskId, bool animated)
    {
        // The id must belong to the current challenge, otherwise this throws. The popup takes its
        // ids from that challenge's own keys.
        var task = DailyChallengeDataManager.CurrentChallenge!.Tasks[taskId];
        _progress = new(DailyChallengeDataManager.GetTaskCompletedAmount(taskId), task.Amount);
        _name.Value = TextLocalization.GetTranslations(task.Name);
        // A task without a picture hides the image instead of failing.
        _picture.Object.SetActive(_pictures.TryGetValue(taskId, out var picture));
        _picture.Sprite = picture;
        _rewardView.Show(task.Reward, isTask: true).Forget();
        _claimVfx.Stop(clear: true);
        if (animated)
            return PlayCollecting(task.Reward, DailyChallengeDataManager.GetLastSeenTaskCompletedAmount(taskId));
        _appearAnimation.Show();
        ShowLook(_progress);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Hides both looks, whichever of them is showing.
    /// </summary>
    public void Hide()
    {
        _rewardView.Icon.DOFade(0, FadeTime);
        _rewardView.Amount.DOFade(0, FadeTime);
        _progressAnimation.DoHide(0).Forget();
        _completedAnimation.DoHide(0).Forget();
    }

    /// <summary>
    /// A finished task keeps a dimmed icon and no amount; an open one shows both in full.
    /// </summary>
    private void ShowLook(ChallengeProgress progress)
    {
        // Starts from transparent, so that a reused row does not flash its former reward.
        HideReward();
        _rewardView.Icon.DOFade(progress.IsFinished ? TakenAlpha : 1, FadeTime);
        if (!progress.IsFinished)
            _rewardView.Amount.DOFade(1, FadeTime);
        _progressAnimation.Hide();
        _completedAnimation.Hide();
        (progress.IsFinished ? _completedAnimation : _progressAnimation).DoShow(0).Forget();
        _checkImage.SetAlpha(progress.IsFinished ? 1 : 0);
        (_progressText.Value, _progressImage.FillAmount) = (progress.Label, progress.Share);
    }

    private void HideReward()
    {
        _rewardView.Icon.SetAlpha(0);
        _rewardView.Amount.SetAlpha(0);
    }

    private async Task PlayCollecting(ChallengeReward reward, int seen)
    {
        // Read once, so that all waits below hang on the same token and end together.
        var use = Alive;
        ShowLook(_progress with { Done = seen });
        _appearAnimation.Hide();
        await _appearAnimation.DoShow(0).WaitAsync(use);
        // The count runs for 1 s. Having seen 2 of 5 with all 5 done, t = 0.4 gives 2 + 0.4 * 3 =
        // 3.2, shown as 3. Celebrate follows at 1 s, the check mark fades in from 1.1 s, and the
        // pause ends the sequence at 1.4 s.
        await new Sequence()
            .Append(_progressImage.DOFillAmount(_progress.Share, CountTime))
            .Join(Tween.Progress(t => _progressText.Value = (_progress with { Done = (int)MathF.Round(seen + t * (_progress.Done - seen)) }).Label, CountTime))
            .Call(Celebrate)
            .Insert(CountTime + 0.1, _checkImage.DOFade(1, 0.1f))
            .Interval(0.4f)
            .BindTo(this)
            .Completed(use);

        await _progressAnimation.DoHide(0).WaitAsync(use);
        await _completedAnimation.DoShow(0).WaitAsync(use);
        // The flying reward takes over from the icon. Only the alpha changes, so the icon's
        // position and scale still serve as the start of the flight.
        HideReward();
        // Not awaited: the line begins to leave 0.4 s after the flight starts, while the reward is
        // still on its way.
        new Sequence().Interval(0.4f).Call(Leave).BindTo(this);
        var icon = _rewardView.Icon.Transform;
        await DailyChallengeManager.Fly(reward, icon.Position, scaled: false, icon.LocalScale).WaitAsync(use);
        // Keeps the returned task open after the landing, so the caller does not go on at once.
        await Wait.Seconds(1.5, use);
    }

    private void Celebrate()
    {
        _claimVfx.Play();
        Sounds.Home.green_check_done.PlaySound();
    }

    private void Leave()
    {
        _appearAnimation.DoHide(0).Forget();
        Hide();
    }
}

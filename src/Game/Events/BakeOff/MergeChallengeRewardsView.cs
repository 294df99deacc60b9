namespace Lumora.Events;

/// <summary>Shows all steps of the bake-off above a progress bar.</summary>
public sealed class MergeChallengeRewardsView : Element
{
    /// <summary>The value of the progress bar at the first step of the bake-off, from 0 to 1.</summary>
    private const float FirstStep = 0.054f;
    /// <summary>How much each further step of the bake-off adds to the value of the progress bar.</summary>
    private const float NextStep = 0.105f;

    [Stored] private ProgressBar _progressBar = null!;
    [Stored] private MergeChallengeCheckPointView[] _checkPoints = [];

    /// <param name="isPrevCheckpoint">Whether to show the state before the last prize was taken.</param>
    public void Init(bool isPrevCheckpoint)
    {
        var current = MergeChallengeDataManager.CurrentCheckPointIndex - (isPrevCheckpoint ? 1 : 0);
        for (var i = 0; i < _checkPoints.Length; i++)
        {
            var isThere = i < MergeChallengeDataManager.CheckPoints.Count;
            _checkPoints[i].Object.SetActive(isThere);
            if (!isThere)
                continue;
            _checkPoints[i].SetData(MergeChallengeDataManager.GetCheckpointRewards(i), isCollected: i < current);
            _checkPoints[i].SetCurrent(i == current);
        }
        _progressBar.SetValue(GetValue(current - 1), animated: false);
    }

    /// <summary>Fills the progress bar up to the step whose prize has just been taken, and marks the next step as the current one.</summary>
    public async Task UpdateProgressBar()
    {
        var taken = MergeChallengeDataManager.CurrentCheckPointIndex - 1;
        _progressBar.SetValue(GetValue(taken), animated: true);
        await _progressBar.Ended(Alive);
        if (_checkPoints.ElementAtOrDefault(taken) is { } baked)
            await baked.Bake();
        if (taken + 1 < MergeChallengeDataManager.CheckPoints.Count)
            _checkPoints.ElementAtOrDefault(taken + 1)?.SetCurrent(true);
    }

    public Task DoShow() => Task.WhenAll(_checkPoints.Select(static step => step.DoShow()));
    public Task DoHide() => Task.WhenAll(_checkPoints.Select(static step => step.DoHide()));

    public void Hide()
    {
        foreach (var step in _checkPoints)
            step.Hide();
    }

    private static float GetValue(int step) => step < 0 ? 0 : FirstStep + NextStep * step;
}

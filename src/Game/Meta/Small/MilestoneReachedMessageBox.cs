/*
 * Fills the level and progress texts from the MilestoneParams given at opening, and runs fireworks
 * from the show until the close is complete.
 */
namespace Lumora.Meta;

/// <summary>Celebrates a milestone. Its progress bar is full, since the milestone has just been reached.</summary>
public sealed class MilestoneReachedMessageBox : MessageBox
{
    public sealed class MilestoneParams : ViewParam
    {
        public int Level { get; init; }
        public int Progress { get; init; }
    }

    [Stored] private Text _levelText = null!, _progressText = null!;
    [Stored] private ParticleSystem _fireworks = null!;

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // Null or params of another type leave both texts unchanged. One number fills both sides,
        // so a Progress of 20 reads "20/20".
        if (viewParam is MilestoneParams milestone)
            (_levelText.Value, _progressText.Value) = ($"{milestone.Level}", $"{milestone.Progress}/{milestone.Progress}");
    }

    protected override Task DoShow()
    {
        _fireworks.Play();
        return base.DoShow();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        // Clearing also removes particles already in the air.
        _fireworks.Stop(clear: true);
    }
}

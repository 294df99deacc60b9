/*
 * Opens the milestone box with fixed sample values, level 12 and progress 8, and takes its
 * picture.
 */
using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class MilestoneScreen : KnownScreen<MilestoneReachedMessageBox>
{
    public override Task Show(Tour tour)
    {
        BaseMessageBox.Open<MilestoneReachedMessageBox>(new MilestoneReachedMessageBox.MilestoneParams { Level = 12, Progress = 8 });
        return tour.Picture<MilestoneReachedMessageBox>();
    }
}

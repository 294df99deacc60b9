using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class FlowScreen : KnownScreen<FlowPopup>
{
    public override async Task Show(Tour tour)
    {
        await tour.She.Follow(MainTopBar.StarsBar);
        await tour.Picture<FlowPopup>();
        BasePopup.Open<FlowPopup>(new FlowPopup.LevelParams { RequiredLevel = 12 });
        await tour.Picture<FlowPopup>("level");
    }

    // She goes to earn what is missing: turning back would only bring her here again.
    protected override Task Play(SensiblePlayer she, FlowPopup view) => she.Follow(view.ButtonPlay);
}

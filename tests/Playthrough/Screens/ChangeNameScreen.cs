namespace Lumora.Playthrough;

public sealed class ChangeNameScreen : KnownScreen<ChangeNameMessageBox>
{
    public override async Task Show(Tour tour)
    {
        await SettingsScreen.Choose(tour, "ChangeName");
        await tour.Picture<ChangeNameMessageBox>();
    }

    protected override Task Play(SensiblePlayer she, ChangeNameMessageBox view) => view.InputField.IsActive ? she.Tap(view.BackButton!) : she.Leave(view);
}

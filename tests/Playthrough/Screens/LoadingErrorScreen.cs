namespace Lumora.Playthrough;

public sealed class LoadingErrorScreen : KnownScreen<LoadingErrorResolveDialog>
{
    public override Task Show(Tour tour)
    {
        // The shipped content never fails to come.
        LoadingErrorResolveDialog.Show(LoadingErrorResolveDialog.Mode.RetryAndCancel).Forget();
        return tour.Picture<LoadingErrorResolveDialog>();
    }

    protected override Task Play(SensiblePlayer she, LoadingErrorResolveDialog view) => she.Follow(she.Hand.Find("Container/Retry")!.Get<BaseButton>()!);
}

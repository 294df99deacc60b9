namespace Lumora.Playthrough;

public sealed class LoadingErrorScreen : KnownScreen<LoadingErrorResolveDialog>
{
    public override Task Show(Tour tour)
    {
        // The shipped content never fails to come.
        LoadingErrorResolveDialog.Show(LoadingErrorResolveDialog.Mode.RetryAndCancel).Forget();
        return tour.Picture<LoadingErrorResolveDialog>();
    }

    /// <summary>Without a connection she gives up, if she may.</summary>
    protected override Task Play(SensiblePlayer she, LoadingErrorResolveDialog view)
    {
        she.PutOffContent();
        var (givesUp, question) = (!Addressables.Source.IsReachable && view.ViewParam.Mode == LoadingErrorResolveDialog.Mode.RetryAndCancel, view.ViewParam);
        var button = view.Object.Find(givesUp ? "Container/Close" : "Container/Retry")!.Get<BaseButton>()!;
        return she.Do(Deeds.Button, button.Name, 2, () => she.Tap(button), () => SensiblePlayer.Facing != view || view.ViewParam != question);
    }
}

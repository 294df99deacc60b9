namespace Lumora.Playthrough;

public sealed class LoadingErrorScreen : KnownScreen<LoadingErrorResolveDialog>
{
    public override Task Show(Tour tour)
    {
        // The shipped content always loads, so the dialog is opened here.
        LoadingErrorResolveDialog.Show(LoadingErrorResolveDialog.Mode.RetryAndCancel).Forget();
        return tour.Picture<LoadingErrorResolveDialog>();
    }

    /// <summary>Tries again. Without a connection the player gives up, if the dialog allows it.</summary>
    protected override Task Play(SensiblePlayer she, LoadingErrorResolveDialog view)
    {
        she.PutOffContent();
        var (givesUp, question) = (!Addressables.Source.IsReachable && view.ViewParam.Mode == LoadingErrorResolveDialog.Mode.RetryAndCancel, view.ViewParam);
        var button = view.Object.Find(givesUp ? "Container/Close" : "Container/Retry")!.Get<BaseButton>()!;
        return she.Do(Deeds.Button, button.Name, 2, () => she.Tap(button), () => SensiblePlayer.Facing != view || view.ViewParam != question);
    }
}

namespace Lumora.Meta;

internal static class EndedSeasonExtensions
{
    /// <summary>Closes the view, which may still be on its way to the screen when the season ends.</summary>
    public static async Task CloseOnceOpen(this View view)
    {
        await Wait.Until(() => view == null || view.ViewState is ViewState.Opened or ViewState.Closed, Game.Running);
        if (view != null && view.ViewState == ViewState.Opened)
            view.Close();
    }
}

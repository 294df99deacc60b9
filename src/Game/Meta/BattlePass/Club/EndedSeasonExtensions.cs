namespace Lumora.Meta;

internal static class EndedSeasonExtensions
{
    /// <summary>For what the season's end finds on screen, or on its way there.</summary>
    public static async Task CloseOnceOpen(this View view)
    {
        await Wait.Until(() => view == null || view.ViewState is ViewState.Opened or ViewState.Closed, Game.Running);
        if (view != null && view.ViewState == ViewState.Opened)
            view.Close();
    }
}

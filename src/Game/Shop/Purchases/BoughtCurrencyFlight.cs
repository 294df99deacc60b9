namespace Lumora.Shop;

/// <summary>Lets a currency that has been credited fly from a card to its counter, which comes up above the card for it.</summary>
public static class BoughtCurrencyFlight
{
    /// <summary>Plays the flight. Energy with a hidden counter takes the place of the level, and a currency without a counter does not fly.</summary>
    /// <param name="returnsToPage">Whether the counter then returns to the page. Otherwise it stays above what is open.</param>
    public static async Task Play(Currency currency, int amount, Vector3 from, int layer, bool returnsToPage)
    {
        if (MainTopBar.Get(currency) is not { } bar)
            return;

        // The camera of that layer draws only while somebody asks for it, and the card's view may close meanwhile.
        var request = new object();
        CameraManager.AddCameraRequest(request, layer);
        try
        {
            if (currency == Currency.Energy && !bar.IsShowed)
            {
                await FlyInPlaceOfLevel(bar, amount, from, layer, returnsToPage);
                return;
            }
            await Fly(bar, amount, from, layer);
            await Leave(bar, returnsToPage);
        }
        finally
        {
            if (Game.IsRunning)
                CameraManager.RemoveCameraRequest(request, layer);
        }
    }

    private static int TopmostLayer => BaseMessageBox.Top != null ? LayerHelper.MessageBox : BasePopup.Top != null ? LayerHelper.Popup : LayerHelper.Page;

    private static async Task Fly(BaseTopBar bar, int amount, Vector3 from, int layer)
    {
        await bar.DoShow(layer).WaitAsync(Game.Running);
        await bar.ApplyWithEffects(from, layer, amount).WaitAsync(Game.Running);
    }

    private static Task Leave(BaseTopBar bar, bool returnsToPage) =>
        returnsToPage ? bar.ChangeLayer(LayerHelper.Page) : bar.IsShowed ? bar.DoShow(TopmostLayer) : Task.CompletedTask;

    private static async Task FlyInPlaceOfLevel(BaseTopBar energy, int amount, Vector3 from, int layer, bool returnsToPage)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var level = MainTopBar.LevelBar;
        var wasLevelShown = level.IsShowed;
        await level.DoHide().WaitAsync(Game.Running);
        await Fly(energy, amount, from, layer);
        await energy.DoHide(0.1f).WaitAsync(Game.Running);
        if (wasLevelShown)
            level.DoShow(returnsToPage ? LayerHelper.Page : TopmostLayer).Forget();
    }
}

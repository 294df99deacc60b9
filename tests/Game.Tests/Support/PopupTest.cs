/*
 * Opens popups over the running game and hands them to the test once they have fully opened. Start
 * comes first, as it waits for the main page and sets whether ads are available; Open then goes
 * through Facing, and Gone waits until the whole stack is empty.
 */
using Lumora.Online;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>A base for tests of popups that open over the started game.</summary>
public abstract class PopupTest : PlayedGameTest
{
    protected static Task Rest(double seconds = 1) => Wait.Seconds(seconds, Game.Running);

    protected static async Task<T> Facing<T>() where T : BasePopup
    {
        // Being on top is not enough: a popup that is still opening, or one covered by another
        // type, keeps the wait going.
        await Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
        return (T)BasePopup.Top!;
    }

    protected static Task<T> Open<T>(ViewParam? param = null) where T : BasePopup
    {
        BasePopup.Open<T>(param);
        return Facing<T>();
    }

    protected static Task Gone() => Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
    protected Task Tap(Component thing) => Player.Tap(Player.PlaceOf(thing.Object));

    protected static async Task Start(bool withVideos = false)
    {
        await Reach<MainPage>();
        await Rest();
        if (withVideos)
            TrialAds.SwitchOn();
        PellkitBridge.AdsAvailable = withVideos;
    }

    /// <summary>Starts a list of all further lines of the log.</summary>
    protected static List<string> HearWarnings()
    {
        var lines = new List<string>();
        Log.Written += entry => lines.Add(entry.Text);
        return lines;
    }
}

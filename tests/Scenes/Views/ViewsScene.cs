/*
 * Gives the popups, message boxes and pages of this assembly their paths and one shared config,
 * then adds the key table and opens the home page. The paths are set before anything opens, since
 * a view type is all that Open is given. Play walks in through pages, popups and boxes, and then
 * back out with Escape, so it checks that the views return in the reverse order of their opening.
 */
namespace Lumora.Scenes;

/// <summary>Opens, replaces, queues and closes views by key press, and lists their events.</summary>
public sealed class ViewsScene : TestScene
{
    private readonly ViewConfig _config = new();

    protected override void Build()
    {
        Json.Overwrite(_config, """{ "_unloadOnClose": false }""");
        BasePopup.TypePath = PathsOf<BasePopup>();
        BaseMessageBox.TypePath = PathsOf<BaseMessageBox>();
        BasePage.TypePath = PathsOf<BasePage>();
        new SceneObject("Table").Add<ViewsTable>();
        BasePage.Open<HomePage>();
    }

    public override async Task Play(Player player)
    {
        await Arrive("Home");
        await Press(Key.G, "Garden");
        await Press(Key.K, "Kitchen");
        await Press(Key.D1, "First popup");
        await Press(Key.D2, "Second popup");
        await Press(Key.Q, "First box");
        // The first box is still open, so no new text is awaited here: the second box is expected
        // only after the first is closed.
        Player.Press(Key.W);

        await player.Tap("FirstBox/Close");
        await Arrive("Second box");
        await Press(Key.Escape, "Second popup");
        await Press(Key.Escape, "First popup");
        await Press(Key.Escape, "Kitchen");
        await Press(Key.Escape, "Garden");
        await Press(Key.Escape, "Home");

        async Task Press(Key key, string seen)
        {
            Player.Press(key);
            await Arrive(seen);
        }

        // While a view opens or closes, keys and touches have no effect.
        async Task Arrive(string seen)
        {
            await Wait.Seconds(0.6, Game.Running);
            await player.See(seen);
        }
    }

    private Dictionary<Type, string> PathsOf<T>()
    {
        var paths = new Dictionary<Type, string>();
        // Abstract classes are skipped. FirstPopup, for example, gets the path
        // Trials/Views/FirstPopup.
        foreach (var type in GetType().Assembly.GetTypes().Where(t => !t.IsAbstract && t.IsSubclassOf(typeof(T))))
        {
            paths.Add(type, $"Trials/Views/{type.Name}");
            ViewConfig.ConfigsMap[type] = _config;
        }
        return paths;
    }
}

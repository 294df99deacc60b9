using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Velmoran.UI;

namespace Trying;

/// <summary>Plays like a person: finds things by their name or by the text on them, taps, drags, scrolls, types and looks. It works wherever frames
/// run, headless or in a window, from inside a flow such as that of <see cref="TestGame.Play"/>.</summary>
public sealed partial class Player
{
    /// <summary>Whether the player taps with a finger in place of the mouse.</summary>
    public bool Touches { get; init; }

    /// <summary>The first active thing on screen with that name, path ("Panel/Close") or text, or null.</summary>
    public SceneObject? Find(string what) => Active().FirstOrDefault(o => IsCalled(o, what) && IsOnScreen(o));

    /// <summary>Waits until the thing is on screen, as a player would after opening a page.</summary>
    public async Task<SceneObject> See(string what, double seconds = 10)
    {
        var end = Clock.RealTime + seconds;
        while (true)
        {
            if (Find(what) is { } found)
                return found;
            if (Clock.RealTime > end)
                throw new TimeoutException($"\"{what}\" did not come on screen within {seconds} s. There is: {string.Join(", ", Active().Where(IsOnScreen).Select(o => o.Name).Distinct().Take(40))}");
            await Wait.NextFrame(Game.Running);
        }
    }

    public async Task Tap(string what) => await Tap(PlaceOf(await See(what)));
    public Task Tap(Vector2 place) => Hold(place, 0);

    public async Task Hold(string what, double seconds) => await Hold(PlaceOf(await See(what)), seconds);
    public async Task Hold(Vector2 place, double seconds)
    {
        Feed(PointerPhase.Down, place);
        await Wait.NextFrame(Game.Running);
        await Wait.RealSeconds(seconds, Game.Running);
        Feed(PointerPhase.Up, place);
        await Wait.NextFrame(Game.Running);
    }

    public async Task Drag(string from, string to, double seconds = 0.3) =>
        await Drag(seconds, PlaceOf(await See(from)), PlaceOf(await See(to)));

    /// <summary>Drags along the places at an even speed, and rests for two frames before letting go.</summary>
    public async Task Drag(double seconds, params Vector2[] path)
    {
        var length = path.Zip(path.Skip(1), Vector2.Distance).Sum();
        var start = Clock.RealTime;
        Feed(PointerPhase.Down, path[0]);
        await Wait.NextFrame(Game.Running);
        while (Clock.RealTime - start < seconds)
        {
            Feed(PointerPhase.Moved, Along(path, length * (float)((Clock.RealTime - start) / seconds)));
            await Wait.NextFrame(Game.Running);
        }
        Feed(PointerPhase.Moved, path[^1]);
        await Wait.NextFrame(Game.Running);
        Feed(PointerPhase.Up, path[^1]);
        await Wait.NextFrame(Game.Running);
    }

    /// <summary>Turns the wheel over a thing. A positive number scrolls up.</summary>
    public async Task Scroll(string what, float notches) => await Scroll(PlaceOf(await See(what)), notches);
    public async Task Scroll(Vector2 place, float notches)
    {
        Input.Feed(new(PointerPhase.Moved, 0, 0, place, false));
        Input.FeedWheel(new(0, notches));
        await Wait.NextFrame(Game.Running);
    }

    /// <summary>Types the text. '\n' presses enter and '\b' backspace.</summary>
    public async Task Type(string text)
    {
        foreach (var letter in text)
        {
            if (letter is '\n' or '\b')
                Press(letter == '\n' ? Key.Enter : Key.Backspace);
            else
                Input.FeedText(letter.ToString());
        }
        await Wait.NextFrame(Game.Running);
    }

    /// <summary>Presses a key and lets it go. The game hears of it with the next frame.</summary>
    public static void Press(Key key)
    {
        Input.Feed(key, true);
        Input.Feed(key, false);
    }

    /// <summary>Gives a headless game a window of that size, in pixels.</summary>
    public static void Resize(int width, int height) => Screen.Resize(width, height);

    /// <summary>Gives the game's window the focus or takes it away, as turning to another window does.</summary>
    public static void SetFocus(bool hasFocus)
    {
        if (!hasFocus)
            Input.LetGo();
        Game.Current.Application.SetFocus(hasFocus);
    }

    public static void SetMinimised(bool isMinimised) => Game.Current.Application.SetPaused(isMinimised);

    /// <summary>Sets the device's clock. The game hears of the leap as it would in a window.</summary>
    public static void SetDate(DateTime utc)
    {
        var application = Game.Current.Application;
        application.BeginFrameAt(Clock.UtcNow);
        Clock.SetUtcNow(utc);
        application.BeginFrameAt(utc);
    }

    /// <summary>Writes the screen to a PNG file. Without a picture, as in headless runs, it returns false.</summary>
    public static async Task<bool> TakePicture(string file)
    {
        if (await Screen.Capture(Game.Running) is not { } picture)
            return false;
        File.WriteAllBytes(file, picture);
        return true;
    }

    /// <summary>The middle of what can be touched or seen of a thing, in screen pixels.</summary>
    public static Vector2 PlaceOf(SceneObject thing)
    {
        var middle = thing.GetBelow<BoxCollider2D>(inactive: false) is { } touched ? touched.Bounds.Center
            : thing.GetBelow<Renderer>(inactive: false) is { } seen ? seen.Bounds.Center
            : thing.Transform.Position;
        var camera = CameraOf(thing) ?? throw new InvalidOperationException($"No camera shows the layer of \"{thing.Name}\"");
        var place = camera.WorldToScreen(middle);
        return new(place.X, place.Y);
    }

    /// <summary>Whether a camera shows the thing itself. Behind a blurred background there is only a picture of it.</summary>
    public static bool IsWithinReach(SceneObject thing) => CameraOf(thing) is not null;

    private static Camera? CameraOf(SceneObject thing) => Camera.All.LastOrDefault(c => c.Target == null && (c.CullingMask & 1 << thing.Layer) != 0);

    private static bool IsOnScreen(SceneObject thing) =>
        Camera.All.Any(c => c.Target == null && (c.CullingMask & 1 << thing.Layer) != 0)
        && new Rect(0, 0, Screen.Width, Screen.Height).Contains(PlaceOf(thing));

    private static bool IsCalled(SceneObject thing, string what)
    {
        if (thing.Get<Text>() is { Visible: true } text && Markup().Replace(text.Value, "") == what)
            return true;
        var at = thing;
        foreach (var name in what.Split('/').Reverse())
        {
            if (at is null || (at.Name != name && at.Name != name + "(Clone)"))
                return false;
            at = at.Parent;
        }
        return true;
    }

    private static IEnumerable<SceneObject> Active() => Scene.All.SelectMany(s => s.Roots).SelectMany(ActiveBelow);
    private static IEnumerable<SceneObject> ActiveBelow(SceneObject o) => o.Active ? o.Children.SelectMany(ActiveBelow).Prepend(o) : [];

    private static Vector2 Along(Vector2[] path, float way)
    {
        for (var i = 1; i < path.Length; i++)
        {
            var step = Vector2.Distance(path[i - 1], path[i]);
            if (way < step)
                return Vector2.Lerp(path[i - 1], path[i], way / step);
            way -= step;
        }
        return path[^1];
    }

    private void Feed(PointerPhase phase, Vector2 place) => Input.Feed(new(phase, 0, 0, place, Touches));

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Markup();
}

/*
 * Has a simulated player tap a button and drag across the screen, as a touch and otherwise, while
 * Listen copies the input events of each frame into one list that is checked by position
 * afterwards. Listen has to start before the gestures, or their first events are missed.
 */
using Trying;

namespace Engine.Tests;

public class PlayerTests
{
    [TestCase(false)]
    [TestCase(true)]
    public void ThePlayerFindsTapsAndDrags(bool touches)
    {
        using var game = new TestGame();
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.WorldWidth = 16;
        var popup = new SceneObject("Popup(Clone)");
        var close = new SceneObject("Close", popup);
        close.Add<BoxCollider2D>();
        close.Transform.LocalPosition = new(4, 0, 5);
        // Lies 400 units off in a view 16 wide, so Find does not give it once the other Close is
        // switched off.
        new SceneObject("Close").Transform.LocalPosition = new(400, 0, 5);
        var heard = new List<string>();
        var player = new Player { Touches = touches };

        game.Play(async () =>
        {
            Listen().Forget();
            await player.Tap("Popup/Close");
            await player.Drag(0.1, new(0, 0), new(60, 0), new(60, 60));
            close.SetActive(false);
            Assert.That(player.Find("Close"), Is.Null);
        });

        // 4 of 16 units right of the middle is a quarter of the width, hence 3/4.
        var place = $"{Screen.Width * 3 / 4} {Screen.Height / 2}";
        Assert.That(heard.Take(3), Is.EqualTo([$"Down {place}", $"Up {place}", "Down 0 0"]));
        Assert.That(heard.Skip(3).SkipLast(2), Has.Some.Match("Moved [1-9].* 0$").And.Some.Match("Moved 60 [1-9]"));
        Assert.That(heard[^2..], Is.EqualTo(["Moved 60 60", "Up 60 60"]));

        async Task Listen()
        {
            while (true)
            {
                heard.AddRange(Input.Events.Select(e => $"{e.Phase} {MathF.Round(e.Position.X)} {MathF.Round(e.Position.Y)}"));
                await Wait.NextFrame(Game.Running);
            }
        }
    }
}

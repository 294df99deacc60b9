/*
 * Shows the moving things of an episode's set and lets buttons drive them. The street and the city
 * are two separate scrollers, so Drive and Wind pass the same value to both to keep them together.
 * ShowNames labels the things whenever the overlay is drawn, and Play checks by the city's
 * position that it moves, stays in range and stops.
 */
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>One of each thing that moves by itself in an episode's set, with its name. The buttons drive the street, and wind it forward.</summary>
public sealed class PropsScene : TestScene
{
    private const float Driving = -5, Fast = 5;

    private SceneObject _props = null!;

    private GroupScroller Street => _props.Get<GroupScroller>()!;
    private LuxuryTaxiCity City => _props.GetBelow<LuxuryTaxiCity>()!;

    protected override void Build()
    {
        _props = Show("Trials/Props", default);
        Overlay.Drawing += ShowNames;
        AddButton("Drive", new(-4.5f, -13, -5), () => Drive(Driving));
        AddButton("Stop", new(0, -13, -5), () => Drive(0));
        AddButton("Wind", new(4.5f, -13, -5), Wind);
    }

    public override async Task Play(Player player)
    {
        var palms = City.Transform;
        var still = palms.LocalPosition;
        await player.Tap("Do Wind");
        await player.Tap("Do Drive");
        await Wait.Seconds(2, Game.Running);
        Expect(palms.LocalPosition != still && MathF.Abs(palms.LocalPosition.X) <= 8.5f, "palms that pass and stay in the picture");
        await player.Tap("Do Stop");
        // Drive changes the speed over one second, so the car is given that time before its place
        // is compared.
        await Wait.Seconds(1, Game.Running);
        still = palms.LocalPosition;
        await Wait.Seconds(0.2, Game.Running);
        Expect(palms.LocalPosition == still, "a car that has stopped");
    }

    private void Drive(float speed)
    {
        City.TweenSpeed(speed, 1);
        Street.TweenSpeed(new(speed, speed), 1);
    }

    private void Wind()
    {
        // The street's scale decides for both: at 1 they go to 5, from any other scale back to 1.
        var scale = Street.CurrentTimeScale == 1 ? Fast : 1;
        Street.SetCurrentTimeScale(scale);
        City.SetCurrentTimeScale(scale);
    }

    private void ShowNames()
    {
        foreach (var thing in _props.Children.Where(static thing => thing.Name is not ("Sky" or "Spot")))
        {
            // The place counts upwards from the bottom and the label downwards from the top, hence
            // the subtraction.
            var place = Player.PlaceOf(thing);
            Overlay.Label(new(place.X - 60, Screen.Height - place.Y, Screen.Width, 20), thing.Name, 13, new(0.3f, 0.1f, 0.2f));
        }
    }
}

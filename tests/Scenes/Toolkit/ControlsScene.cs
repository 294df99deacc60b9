/*
 * Loads the toolkit's controls and tries a button, a locked button, a stepped slider, tabs and a
 * check box in turn. Build puts the sliders at a known value before Play moves one.
 */
namespace Lumora.Scenes;

/// <summary>Every part of the toolkit, to be tapped and dragged.</summary>
public sealed class ControlsScene : TestScene
{
    protected override void Build()
    {
        Scene.Load("Trials/Toolkit/Controls");
        Scene.FindFirst<TabView>()!.Init();
        foreach (var slider in Scene.FindAll<Slider>())
            slider.Value = 0.5f;
    }

    public override async Task Play(Player player)
    {
        var clicks = 0;
        (await player.See("Green")).Get<BaseButton>()!.Click += () => clicks++;
        await player.Tap("Green");
        await player.Tap("Locked");
        Expect(clicks == 1, "one click, and none from the locked button");

        var steps = (await player.See("Steps")).Get<Slider>()!;
        // Build left this slider at 0.5, so the 0.75 expected below has to come from the drag.
        await player.Drag("Steps/Handle", "Small pink");
        Expect(steps.Value is 0.75f, "the handle rests on a step near the finger");

        await player.Tap("Second");
        await player.See("Another page");
        Expect(player.Find("One page") is null, "one page at a time");

        await player.Tap("Check");
        Expect(player.Find("Check/Mark") is null, "the check mark goes away");
    }
}

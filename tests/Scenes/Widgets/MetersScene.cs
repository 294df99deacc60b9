/*
 * Shows single meters and labels from the toolkit, with buttons that fill the bar, start the ring
 * and play the cleaning cloud. Play starts the ring and the cloud first and fills the bar
 * meanwhile, so that the end of the ring's run can serve as the time by which the cloud must be
 * gone.
 */
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The sparkling bar, the countdown ring, a switch, name labels and the cleaning cloud.</summary>
public sealed class MetersScene : TestScene
{
    private ProgressBarWithVFX _bar = null!;
    private RadialProgressBar _ring = null!;

    protected override void Build()
    {
        _bar = Show("Toolkit/ProgressBarSparkling", new(0, 12, 0)).Get<ProgressBarWithVFX>()!;
        // Set without animation, so that one press of Fill leads from 0 to the 50% that Play looks
        // for.
        _bar.SetValue(0, animated: false);
        AddButton("Fill", new(-2.5f, 9.8f, 0), () => _bar.Value += 0.5f);
        AddButton("Flourish", new(2.5f, 9.8f, 0), () => _bar.PlayCompleteVfx().Forget());

        _ring = Show("Toolkit/TimerRing", new(-4, 5, 0)).Get<RadialProgressBar>()!;
        _ring.Init(5);
        AddButton("Run", new(-4, 1.3f, 0), _ring.Run);

        Show("Toolkit/AnimatedToggle", new(3, 6.8f, 0));
        Show("Toolkit/NameLabel", new(0.5f, 4.5f, 0)).Get<PersonNameLabel>()!.SetValue("Kris", new(0.95f, 0.45f, 0.62f));
        Show("Toolkit/NameLabel", new(0.5f, 2.8f, 0)).Get<PersonNameLabel>()!.SetValue("Special Agent", new(0.25f, 0.7f, 0.68f));

        AddButton("Small", new(-4, -11.5f, 0), () => Clean(-4.5f, 2, RoomCleaningAnimation.RoomCleaningAnimationType.Small));
        AddButton("Big", new(4, -11.5f, 0), () => Clean(3.2f, 5.5f, RoomCleaningAnimation.RoomCleaningAnimationType.Big));
    }

    public override async Task Play(Player player)
    {
        // Buttons from AddButton are tapped by their label with Do in front, the toggle by its own
        // name.
        await player.Tap("Do Run");
        await player.Tap("Do Big");
        await player.Tap("Do Fill");
        // The number is read only when the bar has come to rest.
        await _bar.Ended(Game.Running);
        await player.See("50%");
        await player.Tap("AnimatedToggle");
        Expect(Scene.FindFirst<AnimatedToggle>()!.Value, "the switch is on");
        await Wait.Until(() => _ring.T == 0, Game.Running);
        Expect(Scene.FindFirst<RoomCleaningAnimation>() == null, "the cloud has gone");
    }

    /// <summary>
    /// Takes a cloud from the recycler and hands it back after playing. Nobody waits for the task,
    /// so several clouds can play at once.
    /// </summary>
    private static void Clean(float x, float size, RoomCleaningAnimation.RoomCleaningAnimationType type) =>
        Recycler.Get<RoomCleaningAnimation>()!.PlayAndRelease(new(x, -6, 0), new(default, new(size)), type).Forget();
}

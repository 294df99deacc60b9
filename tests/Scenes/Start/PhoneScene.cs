/*
 * Starts the game on the phone page through PhoneTest, checks which counters the top bar shows,
 * and returns home by the home button.
 */
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The real game, beginning at Nola's phone.</summary>
public sealed class PhoneScene : TestScene
{
    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(PhoneTest)).Add<PhoneTest>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<PhonePage>(), Game.Running);
        // Both halves must hold: gems are shown and energy is hidden.
        Expect(MainTopBar.GemsBar.IsShowed && !MainTopBar.EnergyBar.IsShowed, "the counters of home");
        await player.Tap("HomeButton");
        await player.See("Play");
    }
}

public sealed class PhoneTest : ShortStart
{
    protected override void Begin() => TransitionManager.OpenPage<PhonePage>();
}

/*
 * Starts the game on the merge page and checks that the home button leads to a page with Play on
 * it.
 */
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>The real game, beginning at its board.</summary>
public sealed class MergeScene : TestScene
{
    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(MergeTester)).Add<MergeTester>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MergePage>(), Game.Running);
        await player.Tap("HomeButton");
        await player.See("Play");
    }
}

public sealed class MergeTester : ShortStart
{
    protected override async Task Preload()
    {
        // The popups load after the pages, and ShortStart awaits both before it calls Begin.
        await base.Preload();
        await BasePopup.LoadAllAsync();
    }

    protected override void Begin() => TransitionManager.OpenPage<MergePage>();
}

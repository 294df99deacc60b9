/*
 * Shows three views from buttons: a pair of tokens that stands in the scene itself, a message box
 * and a popup. Build loads the pair once into _pair, and the buttons Pair and Single initialise
 * that same instance again with two tokens or one. Play checks the pair by counting its visible
 * icons, and recognises the other two views by their texts.
 */
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Scenes;

/// <summary>Views that nothing in the game opens yet: the milestone box, the rush order and the pair of tokens.</summary>
public sealed class SmallBoxesScene : TestScene
{
    private SpecialTaskView _pair = null!;

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress, Game.Running);
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Do Pair");
        await Wait.Until(() => IconsShown == 2, Game.Running);
        await player.Tap("Do Single");
        await Wait.Until(() => IconsShown == 1, Game.Running);
        await player.Tap("Do Milestone");
        // The 12 is the Level that the button passes. In "8/8" only the first 8 is the Progress
        // passed; the second comes from the box.
        await player.See("12");
        await player.See("8/8");
        await Wait.Seconds(1, Game.Running);
        // Meant for the milestone box, so that it is gone before the next button is tapped.
        Player.Press(Key.Escape);
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Do Express");
        await player.See("A rush order!");
    }

    /// <summary>
    /// Counts shown icons and not the elements themselves, since an element may be there with its
    /// icon hidden. Evaluated anew on every check of the waits in Play.
    /// </summary>
    private int IconsShown => _pair.AllBelow<TokenSpriteElement>().Count(static icon => icon.IsIconShown);

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(PopupsTester)).Add<PopupsTester>();
        _pair = Resources.Load<SpecialTaskView>("Meta/SpecialTask")!.Object.Copy().Get<SpecialTaskView>()!;
        _pair.Object.SetLayer(LayerHelper.Page, withChildren: true);
        _pair.Transform.Position = new(0, 7, -5);
        TokenInfo wanted = new(TokenType.Pie, 4), pay = new(TokenType.LootBox, 1);
        AddButton("Pair", new(-2.5f, 3, -5), () => _pair.Init(wanted, pay).Forget());
        // Null leaves out the second token, which is why Play expects one icon here and two after
        // Pair.
        AddButton("Single", new(2.5f, 3, -5), () => _pair.Init(wanted, null).Forget());
        AddButton("Milestone", new(-2.5f, 0, -5), static () =>
            BaseMessageBox.Open<MilestoneReachedMessageBox>(new MilestoneReachedMessageBox.MilestoneParams { Level = 12, Progress = 8 }));
        AddButton("Express", new(2.5f, 0, -5), static () => BasePopup.Open<ExpressTaskPopup>());
    }
}

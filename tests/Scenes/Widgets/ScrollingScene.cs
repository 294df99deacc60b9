/*
 * Sets up a view that a button moves to a point, and a letter too long for its frame. Play checks
 * where the focus ends, then drags the letter and checks that its content has moved.
 */
namespace Lumora.Scenes;

/// <summary>A street to drag and zoom, and a long letter that scrolls.</summary>
public sealed class ScrollingScene : TestScene
{
    private ScrollView _view = null!;
    private ScrollableTextView _letter = null!;

    protected override void Build()
    {
        Scene.Load("Trials/Widgets/Scrolling");
        (_view, _letter) = (Scene.FindFirst<ScrollView>()!, Scene.FindFirst<ScrollableTextView>()!);
        // Filled twice on purpose: the second text must replace the first, which Play checks by a
        // Count of 1.
        _letter.Init("Not this one.");
        _letter.Init(string.Join(' ', Enumerable.Repeat("Dear Nola, the roses by the gate are out again.", 14)));
        AddButton("Focus", new(0, -12, -5), () => _view.Focus(new(1, -3), 0.8f, 2).Forget());
    }

    public override async Task Play(Player player)
    {
        await player.Tap("Do Focus");
        await Wait.Seconds(1, Game.Running);
        Expect(_view.ContainerPosition == new Vector2(-2, 7), "the view went to the point");

        var letter = Player.PlaceOf(_letter.Object);
        // Drags from the letter's place by a fifth of the screen's width along Y.
        await player.Drag(0.3, letter, letter + new Vector2(0, Screen.Width / 5f));
        Expect(_letter.Count == 1 && _letter.Container.LocalPosition.Y > 1, "the letter scrolls");
    }
}

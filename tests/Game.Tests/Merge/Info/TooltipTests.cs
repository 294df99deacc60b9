/*
 * Drives the info tooltip with taps, holds and waits, then checks what stands in the scene.
 * Requests reach TooltipManager either straight from a test, mostly through Ask, or by a tap on
 * the info button or on a token's picture. Shown, Label and Pictures search the scene anew at each
 * use, so they belong after the Play or Pass that lets a tooltip open or close.
 */
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

public sealed class TooltipTests : InfoPanelTest
{
    private static IEnumerable<TokenInfoTooltip> Shown => Scene.FindAll<TokenInfoTooltip>().Where(static t => t.IsTooltipShown);
    private static string Label => Shown.Single().GetBelow<Text>()!.Value;

    /// <summary>
    /// Token pictures are told from the tooltip's other images by an underscore in the sprite's
    /// name and a width of exactly 2. A layout that draws them at another size would leave this
    /// empty.
    /// </summary>
    private static IEnumerable<string> Pictures(Component tooltip) => tooltip.AllBelow<Image>()
        .Where(static image => image.Object.Active && image.MeshRenderer.Enabled && image.Sprite is { } sprite && sprite.Name.Contains('_') && image.Size.X == 2).Select(static image => Path.GetFileName(image.Sprite!.Name));

    private static void Ask(string label, float x = 0, float y = 0, Action? action = null) =>
        TooltipManager.DoShow(new() { Label = label, Bounds = new(new(x, y, 0), new(2, 2, 0)), Action = action ?? TooltipManager.DoHide }, -15);

    /// <summary>
    /// One touch must not close the tooltip on its press and open it again on its release, whether
    /// the finger leaves at once or after half a second.
    /// </summary>
    [TestCase(0)]
    [TestCase(0.5)]
    public void TheTouchThatClosesThePanelsTooltipDoesNotOpenItAgain(double held)
    {
        Open("(c2)");
        Select(0, 0);
        Play(() => Player.Tap("Info"));
        Pass(0.4);
        Assert.That(Pictures(Shown.Single()), Is.EqualTo(["CoffeeToGo_2", "CoffeeToGo_2", "CoffeeToGo_3"]));
        Play(() => Player.Hold("Info", held));
        Assert.That(Shown, Is.Empty);

        Pass(0.4);
        Play(() => Player.Tap("Info"));
        Assert.That(Shown.Count(), Is.EqualTo(1));
        Play(() => Player.Tap(new Vector2(3, Screen.Height - 3)));
        Assert.That(Shown, Is.Empty, "a touch where nothing else lies");
    }

    [TestCase(-7.2f, 9)]
    [TestCase(7.2f, -9)]
    [TestCase(1, 0)]
    public void ItStandsTowardsTheMiddleKeepsOnScreenAndPointsAtItsThing(float x, float y)
    {
        Ask("Some words, enough of them to need a second line in the box", x, y);
        Pass(0.5);
        var (box, tail) = (Player.Find("Box/Background")!.Get<Renderer>()!.Bounds, Player.Find("Tail")!.Transform.Position);
        // The box's outer edge, half its width from its centre, must stay within 8 units of the
        // middle, while the tail may stray only 0.5 from the thing. At x = 7.2 the box therefore
        // has to shift without taking its tail along.
        Assert.That(MathF.Abs(box.Center.X) + box.Size.X / 2, Is.LessThan(8));
        Assert.That(tail.X, Is.EqualTo(x).Within(0.5));
        // The sign flips the distance so that one check serves both sides: at y = 9 the box must
        // hang below, at -9 and 0 it must stand above. The 1 is half the height of the bounds that
        // Ask passes.
        Assert.That((box.Center.Y - y) * (y > 0 ? -1 : 1), Is.GreaterThan(1 + box.Size.Y / 2));
    }

    [Test]
    public void RequestsShareOneTooltipAndPileUpTheirActionsUntilATapAnywhere()
    {
        var heard = new List<string>();
        TooltipManager.Hidden += () => heard.Add("hidden");
        Ask("first", action: () => heard.Add("first"));
        Pass(0.5);
        Ask("second", action: () => heard.Add("second"));
        Ask("third", 7, 12);
        TooltipManager.DoShow(new() { Type = TokenType.Pie, Level = 1 }, -15);
        Pass(0.6);
        // The request with a type but no label came last, yet "third" still stands.
        Assert.That((Label, TooltipManager.IsShown), Is.EqualTo(("third", true)));

        Play(() => Player.Tap(new Vector2(2, 2)));
        Pass(0.5);
        TooltipManager.DoShow(new() { Type = TokenType.Pie, Level = 1 }, -15);
        // Three requests end in a single "hidden", after the actions in the order they were asked
        // for. The third adds no entry because its default action is DoHide.
        Assert.That(heard, Is.EqualTo(["first", "second", "hidden"]));
        Assert.That(TooltipManager.IsShown, Is.False);
    }

    [Test]
    public void ARequestThatWaitsEndsWhenTheTooltipIsHiddenForGood()
    {
        Ask("first");
        Pass(0.5);
        Ask("second");
        TooltipManager.DoHide();
        Pass(1);
        Assert.That(Scene.FindAll<TokenInfoTooltip>(), Is.Empty);
    }

    [Test]
    public void AGeneratorsPictureShowsItsProductsWithTheSameObjectsEachTime()
    {
        var picture = Resources.Load<SceneObject>("Merge/Widgets/TokenIconWithTooltip")!.Copy().SetLayer(LayerHelper.Page).Get<TokenSpriteElement>()!;
        Play(() => picture.LoadIcon(TokenType.CoffeeMachine, 5));
        // Collects the elements over both rounds: three pictures served by the same objects leave
        // 3 entries, while new objects in the second round would raise the count.
        var used = new HashSet<TokenInfoTooltipElement>();
        for (var time = 0; time < 2; time++)
        {
            Play(() => Player.Tap(Player.PlaceOf(picture.Object)));
            Pass(0.5);
            Assert.That(Pictures(Shown.Single()), Is.EqualTo(["CoffeeToGo_1", "CoffeeToGo_2", "Pie_1"]));
            used.UnionWith(Scene.FindAll<TokenInfoTooltipElement>());
            Play(() => Player.Tap(Player.PlaceOf(picture.Object)));
            Pass(0.5);
        }
        Assert.That(used, Has.Count.EqualTo(3));
    }

    [TestCase(TokenType.Scissors, "Pie_3 Pie_2 Pie_1", true)]
    [TestCase(TokenType.CopyCamera, "Pie_3 Pie_1", false)]
    public void ARowShowsThePicturesThatItCanLoad(TokenType type, string pictures, bool hasFourPlaces)
    {
        TrialTooltips.AddKinds();
        var tooltip = TrialTooltips.ShowRow(type);
        Pass(0.5);
        // The row with four places has one more picture in front, which is skipped before
        // comparing.
        Assert.That(Pictures(tooltip).Skip(hasFourPlaces ? 1 : 0), Is.EqualTo(pictures.Split(' ')));
        Assert.That(Player.Find("Then") != null, Is.EqualTo(hasFourPlaces));
    }
}

/*
 * Follows widgets through AddressableRecycler: taken by key, given back, and handed out again or
 * destroyed. TrialWidget notes what it hears, which tells a reused widget from a new one. The
 * widget type has to be registered before a test asks for one, and the base class supplies the
 * game that finishes the requests.
 */
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class AddressableRecyclerTests : ContentTests
{
    [SetUp]
    public void ListWidgets() => TrialWidget.Register();

    private TrialWidget Take(string key = TrialWidget.Kept) => Result(AddressableRecycler.Get<TrialWidget>(key))!;

    [Test]
    public void WidgetsComeOutAgainInTheOrderInWhichTheyCameBackAndAsGoodAsNew()
    {
        // All three requests start before any is awaited, so none can be served with a widget
        // given back by another.
        var asked = new[] { 1, 2, 3 }.Select(_ => AddressableRecycler.Get<TrialWidget>(TrialWidget.Kept)).ToArray();
        var (first, second, third) = (Result(asked[0])!, Result(asked[1])!, Result(asked[2])!);
        // The token is kept from the first use: giving the widget back must cancel it, and taking
        // it again must bring a fresh one.
        var use = second.Alive;
        second.Transform.Opacity = 0;
        AddressableRecycler.Release(third);
        // Lists give their rows back through this recycler.
        Recycler.Release(second);
        AddressableRecycler.Release(first);
        // The third came back first and would be next in line, so the recycler has to pass over a
        // destroyed widget and give out the second.
        third.Object.Destroy();

        var again = AddressableRecycler.Get<TrialWidget>(TrialWidget.Kept);
        Assert.That(again.IsCompleted);
        Assert.That((again.Result, Take()), Is.EqualTo((second, first)));
        Assert.That(second.Heard, Is.EqualTo(["made", "taken", "back", "taken"]));
        Assert.That((second.Name, second.Transform.Opacity, use.IsCancellationRequested, second.Alive.IsCancellationRequested), Is.EqualTo(("Badge [Recyclable]", 1f, true, false)));
    }

    [Test]
    public void APassingWidgetIsDestroyedAndItsContentLetGo()
    {
        var widget = Take(TrialWidget.Passing);
        AddressableRecycler.Release(widget);
        // A destroyed engine object equals null although its C# object lives on, which is why
        // Heard can still be read below.
        Assert.That(widget == null);
        Assert.That(widget!.Heard, Is.EqualTo(["made", "taken"]));
        Manager.ClearCache(TrialContent.Badge);
        Assert.That(Manager.IsDownloaded(TrialContent.Badge).Result, Is.False, "nobody holds it any more");
    }

    [Test]
    public void AWidgetGivenBackTwiceGetsOneUserAndStrangersAreLeftAlone()
    {
        var (widget, stranger) = (Take(), new SceneObject("Stranger").Add<TrialWidget>());
        AddressableRecycler.Release(widget);
        AddressableRecycler.Release(widget);
        AddressableRecycler.Release(stranger);

        // If the double release had queued the widget twice, both calls would return the same one.
        Assert.That(new[] { Take(), Take() }, Is.Unique.And.No.Member(stranger));
        Assert.That(Game.Log.Count(e => e.Level == LogLevel.Warning), Is.EqualTo(1));
        Assert.That(Take("Unheard"), Is.Null);
        Assert.That(Game.Errors.Single(), Does.StartWith("[Addressable Recycler] ").And.EndWith("Unheard"));
    }
}

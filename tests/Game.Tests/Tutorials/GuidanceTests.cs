using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialMask;

namespace Lumora.Tests;

/// <summary>The hand and the mask, used in the way in which lessons use them.</summary>
public class GuidanceTests : GameTest
{
    private static TutorialHandView? Hand => Scene.FindAll<TutorialHandView>().SingleOrDefault();
    private static TutorialMaskPlane Plane => Scene.Lasting.Roots.Select(static root => root.GetBelow<TutorialMaskPlane>(inactive: true)).Single(static plane => plane != null)!;

    [SetUp]
    public void StandUp()
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        Run.Step();
    }

    [Test]
    public void TheHandPressesAgainAndAgainUntilItIsSentOn()
    {
        List<Vector3> pushes = [];
        TutorialHandView.DoPush += hand => pushes.Add(hand.Transform.Position);
        var (first, second) = (Place(3, 4), Place(-2, 1));
        Run.Play(() => TutorialHand.DoPointTo(first));
        var hand = Hand;
        Pass(2.5);
        Assert.That(pushes, Is.EqualTo([new Vector3(3, 4, -20), new(3, 4, -20)]));

        pushes.Clear();
        Run.Play(() => TutorialHand.DoPointTo(second));
        Pass(1);
        Assert.That((Hand, pushes.Single()), Is.EqualTo((hand, new Vector3(-2, 1, -20))));
        Run.Play(TutorialHand.DoHide);
        Pass(2);
        Assert.That((Hand, pushes.Count), Is.EqualTo(((TutorialHandView?)null, 1)));
    }

    [Test]
    public void AButtonGrowsInAHoleOfItsFullSize()
    {
        var button = Resources.Load<SceneObject>("Toolkit/HomeButton")!.Copy().Get<HomeButton>()!;
        Run.Step();
        Run.Play(() => ShowAround(button.Collider!.Bounds));
        var hole = Plane.Slices;
        button.Hide();

        var showing = ShowWith(button);
        Assert.That((button.Object.Active, button.Transform.LocalScale.X), Is.EqualTo((true, 0)));
        Run.Play(() => showing);
        Assert.That((Plane.Slices, button.Transform.LocalScale.X), Is.EqualTo((hole, 1)));
    }

    [Test]
    public void TheLaterOfTwoCallsHasTheHandAndAGoneTargetGetsNone()
    {
        var (gone, target) = (Place(5, 5), Place(1, 1));
        Run.Play(() => TutorialHand.DoPointTo(target));
        Run.Play(() => Task.WhenAll(TutorialHand.DoPointTo(gone), TutorialHand.DoPointTo(target)));
        Assert.That(Hand!.Transform.Position, Is.EqualTo(new Vector3(1, 1, -20)));

        Run.Play(() =>
        {
            var pointing = TutorialHand.DoPointTo(gone);
            gone.Object.Destroy();
            return pointing;
        });
        Pass(0.5);
        Assert.That(Hand, Is.Null);
    }

    [Test]
    public void ADragRepeatsAfterAPauseAndIsCutOffInIt()
    {
        TutorialHandView hand = null!;
        Run.Play(async () => hand = (await TutorialHand.DoPointAndMove(new(1, 2), new(3, 4), 0.5f))!);
        Pass(0.62 + 0.25);
        Assert.That(hand.SkeletonViewTransform.Position.X, Is.EqualTo(2).Within(0.1));
        Pass(0.25 + 0.85 + 1.1);
        Assert.That(hand.SkeletonViewTransform.Position, Is.EqualTo(new Vector3(1, 2, -10)));
        Pass(0.62 + 0.5 + 0.85 + 0.3);
        Run.Play(TutorialHand.DoHide);
        Pass(1);
        Assert.That((hand.SkeletonViewTransform.LocalPosition, Run.Errors.Count()), Is.EqualTo((Vector3.Zero, 0)));
    }

    [Test]
    public void TheHoleOpensAroundAThingAndMovesOn()
    {
        var showing = Show(new(new(1, 2), new(4, 2), withScale: true, MaskShape.Circle), 0.15f, 1);
        Assert.That((Plane.Transform.Position, Plane.Transform.LocalScale.X, Plane.Slices.X), Is.EqualTo((new Vector3(1, 2, 0), 2.3f * 1.3f, 0.75f)));
        Run.Play(() => showing);
        Assert.That(Plane.Transform.LocalScale.X, Is.EqualTo(2.3f).Within(0.001));
        Run.Play(() => AddMask(new Vector3(-3, 0, 5), new(2, 2), 0.15f));
        Assert.That((Plane.Transform.Position, Plane.Slices.X), Is.EqualTo((new Vector3(-3, 0, 0), 2 * 0.15f)));
    }

    [Test]
    public void WhatIsShownWhileTheDarkLiftsStays()
    {
        var hole = new HighlightParams(default, Vector2.One, withScale: false, MaskShape.Square);
        Run.Play(() => Show(hole, 0.15f, 1));
        var hiding = TutorialMask.Hide();
        Pass(0.1);
        var showing = Show(hole, 0.15f, 1);
        Run.Play(() => Task.WhenAll(hiding, showing));
        Assert.That((Plane.Object.Active, Plane.Object.Layer), Is.EqualTo((true, LayerHelper.Tutorial)));
        Run.Play(TutorialMask.Hide);
        Assert.That((Plane.Object.Active, TutorialMask.Hide().IsCompleted), Is.EqualTo((false, true)));
    }

    [Test]
    public void TheHoleFollowsAThingAndOutlivesIt()
    {
        var thing = Place(1, 1);
        Run.Play(() => Show(new(new(1, 1), default, withScale: false, MaskShape.Square), thing.Transform, 0.15f, 1));
        thing.Transform.Position = new(4, 1, 0);
        Run.Step();
        Assert.That(Plane.Transform.Position.X, Is.EqualTo(4).Within(0.001));
        thing.Object.Destroy();
        Run.Step();
        Run.Play(TutorialMask.Hide);
        Assert.That((Plane.Object.Active, Run.Errors.Count()), Is.EqualTo((false, 0)));
    }

    private static Element Place(float x, float y)
    {
        var thing = new SceneObject("Thing").Add<Element>();
        thing.Position = new(x, y, 0);
        return thing;
    }

    private void Pass(double seconds) => Run.Play(() => Wait.Seconds(seconds, Game.Running), limit: 100);
}

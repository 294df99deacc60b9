/*
 * Checks how page requests are redirected by rules and how the camera of the interactive layer is
 * zoomed, moved and reset. The rule test registers trial rules for a page type and looks at which
 * of them got the request. The camera tests start moves, let them end, overlap or be cancelled,
 * and compare zoom and height with the resting view of zoom 1 and height 0.
 */
using Lumora.Scenes;

namespace Lumora.Tests;

public class TransitionTests : ShellTest
{
    private static FlatCamera House => CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!;
    private static (float Zoom, float Y) View => (House.ZoomFactor, House.Transform.LocalPosition.Y);

    [Test]
    public void TheFirstActiveRuleGetsTheRequestInPlaceOfThePage()
    {
        TrialRule idle = new() { IsActive = false }, first = new(), second = new();
        // Nothing is registered yet, so this removal must pass without effect.
        TransitionManager.RemoveRule<GardenTrialPage>(first);
        foreach (var rule in new[] { idle, first, second })
            TransitionManager.AddRule<GardenTrialPage>(rule);

        var param = new ViewParam();
        TransitionManager.OpenPage<GardenTrialPage>(param);
        // With the first rule gone, the next request falls to the second, past the idle one that
        // still stands ahead of it.
        TransitionManager.RemoveRule<GardenTrialPage>(first);
        TransitionManager.OpenPage<GardenTrialPage>();
        Rest();
        Assert.That((idle.Requests.Count, first.Requests.Single(), second.Requests.Single()), Is.EqualTo((0, param, (ViewParam?)null)));
        Assert.That(BasePage.TopPage, Is.TypeOf<BoardPage>());

        // Now no active rule is left, so the page itself opens.
        second.IsActive = false;
        TransitionManager.OpenPage<GardenTrialPage>();
        Rest();
        Assert.That(BasePage.TopPage, Is.TypeOf<GardenTrialPage>());
    }

    [Test]
    public void AStoryBeginsBehindTheCurtainWithTheCameraCloseUp()
    {
        Run.Play(TransitionManager.FadeInBeforeStory);
        Assert.That(View, Is.EqualTo((1.5f, 3f)));
        Assert.That(Scene.FindFirst<SplashFadeRecyclable>(), Is.Not.Null);

        // The copy is taken before the reset and must keep 1.5 and 3 when the source goes back to
        // rest.
        CameraZoomManager.CopyZoom(LayerHelper.Interactive, LayerHelper.Popup);
        CameraZoomManager.ResetCamera(LayerHelper.Interactive);
        var copy = CameraManager.GetFlatCamera(LayerHelper.Popup, true)!;
        Assert.That((View, copy.ZoomFactor, copy.Transform.LocalPosition.Y), Is.EqualTo(((1f, 0f), 1.5f, 3f)));
    }

    [Test]
    public void ACancelledMoveLeavesTheCameraWhereItIs()
    {
        using var cancel = new CancellationTokenSource();
        var move = CameraZoomManager.DoZoomInGirl(1, cancel.Token);
        Rest(0.5);
        cancel.Cancel();
        Rest();
        Assert.That(move.IsCanceled);
        Assert.That(View.Y, Is.EqualTo(2.5).Within(0.3));

        Run.Play(() => CameraZoomManager.DoZoomOutGirl(1, Game.Running));
        Assert.That(View, Is.EqualTo((1f, 0f)));
    }

    [Test]
    public void MovesDoNotStopEachOther()
    {
        var slow = CameraZoomManager.DoZoomInWithYPosition(2, 4, 1);
        // This shorter move and the reset both finish while the slow one is under way; the slow
        // one still arrives at its own goal of 2 and 4.
        Run.Play(() => CameraZoomManager.DoZoomOutGirl(0.2f, Game.Running));
        CameraZoomManager.ResetCamera(LayerHelper.Interactive);
        Run.Play(() => slow);
        Assert.That(View, Is.EqualTo((2f, 4f)));

        // An episode may end far from where it began, and the camera with it.
        var camera = CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!.Transform;
        camera.LocalPosition = camera.LocalPosition with { X = 49 };
        Run.Play(() => CameraZoomManager.DoZoomSceneComplete(0.3f));
        // Zoom and height change, but the sideways position of 49 is kept.
        Assert.That((View, camera.LocalPosition.X), Is.EqualTo(((0.55f, -3f), 49f)));
    }
}

/*
 * Drives UI animations through their show and hide calls and checks what can be seen after a
 * number of simulated frames. A table pairs animations with a reader for the value they move, and
 * one shared test takes each row through interruption, completion and destruction. The other tests
 * cover behaviour that belongs to a single kind, such as own delays, overshoot or idle clips.
 * Plain tests advance time themselves with Run.Step, while those inside Run.Play await the tasks
 * that the animations return.
 */
namespace Lumora.Tests;

/// <summary>Tests what all animations that show and hide something have in common.</summary>
public class AnimationsTests : GameTest
{
    private const string Colors = """{ "_hideParams": { "_duration": 0.4, "_color": "#000000" }, "_showParams": { "_duration": 0.4 } }""";
    private const string Sizes = """{ "_showParams": { "_size": [4, 4], "_duration": 0.4 }, "_hideParams": { "_duration": 0.4 } }""";
    private const string Scales = """{ "_showParams": { "_duration": 0.4 }, "_hideParams": { "_scale": 0, "_duration": 0.4 } }""";
    private const string Times = """{ "_showParams": { "_duration": 0.4 }, "_hideParams": { "_duration": 0.4 } }""";

    /// <summary>
    /// Wraps the typed maker and reader in delegates over BaseUiAnimation, so that one test method
    /// can take every row. The object is made only when the test calls the delegate, not when the
    /// table is built.
    /// </summary>
    private static TestCaseData Case<T>(string settings, string stopped, Func<T, float> shown) where T : BaseUiAnimation =>
        new TestCaseData(() => Make<T>(settings), (BaseUiAnimation a) => shown((T)a), stopped).SetArgDisplayNames(typeof(T).Name);

    /// <summary>
    /// The settings are private fields, so they are written by name through JSON once the component
    /// exists.
    /// </summary>
    private static T Make<T>(string settings) where T : BaseUiAnimation
    {
        var animation = new SceneObject("Thing").Add<T>();
        Json.Overwrite(animation, settings);
        return animation;
    }

    private static PopupAnimation Popup()
    {
        // The popup needs cameras, because its background is as large as the view.
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        return Resources.Load<SceneObject>("Trials/Shell/GiftPopup")!.Copy().Get<PopupAnimation>()!;
    }

    /// <summary>
    /// Each row holds a maker, a reader for the animated value, and the names of the targets whose
    /// foreign tweens a new call stops. An empty name, as for MoveAnimation, means that all of them
    /// must go on running.
    /// </summary>
    private static readonly TestCaseData[] Animations =
    [
        Case<ImageColorAnimation>(Colors, "animation", a => a.Sprite.Color.R),
        Case<TextColorAnimation>(Colors, "animation", a => a.Text.Color.R),
        Case<TextOutlineColorAnimation>(Colors, "animation", a => a.Text.OutlineData.Color.R),
        Case<FlatSpriteColorAnimation>(Colors, "target", a => a.Sprite.color.R),
        Case<ImageSizeAnimation>(Sizes, "animation", a => a.Image.Size.X),
        Case<ScaleAnimation>(Scales, "animation", a => a.Transform.LocalScale.Y),
        Case<MoveAnimation>("""{ "_showParams": { "_position": [0, 3] } }""", "", a => a.Transform.LocalPosition.Y),
        Case<MenuMove>("""{ "_hideOffset": [0, -3, 0] }""", "transform", a => a.Transform.LocalPosition.Y),
        Case<MenuScale>(Times, "transform", a => a.Transform.LocalScale.X),
        Case<NiceScaleAnimation>(Scales, "transform", a => a.Transform.LocalScale.X),
        new TestCaseData(() => Popup(), (BaseUiAnimation a) => a.Object.Find("Container")!.Transform.LocalScale.X, "animation").SetArgDisplayNames(nameof(PopupAnimation)),
    ];

    [TestCaseSource(nameof(Animations))]
    public void ANewCallTakesOverWhereTheOldOneStands(Func<BaseUiAnimation> make, Func<BaseUiAnimation, float> value, string stopped)
    {
        // Show and Hide apply their end states at once, which gives the two reference values
        // without a frame in between. They must differ, or the comparisons below would prove
        // nothing.
        var animation = make();
        animation.Show();
        var shown = value(animation);
        animation.Hide();
        var hidden = value(animation);
        Assert.That(hidden, Is.Not.EqualTo(shown));

        // Nine frames are 0.15 s at 60 frames a second, so a show of 0.4 s is caught on its way.
        var show = animation.DoShow(0);
        Run.Step(9);
        var half = value(animation);
        Assert.That(half, Is.Not.EqualTo(hidden), "it is on its way");

        // Other animations of the same objects run when the next call comes.
        var target = (EngineObject?)animation.Get<FlatSprite>() ?? animation.Get<Image>();
        // ToArray starts these ten-second tweens now. Left lazy, the query would create them only
        // when the result is read, after the hide, and none could have been stopped by it.
        var others = new (string Name, EngineObject? Target)[] { ("animation", animation), ("target", target), ("transform", animation.Transform) }
            .Where(o => o.Target != null)
            .Select(o => (o.Name, Tween: Tween.Progress(static _ => { }, 10).BindTo(o.Target))).ToArray();
        // No frame passes between this call and the next checks, so the old task must end and the
        // value must stay within the call itself.
        var hide = animation.DoHide(0);
        Assert.That(show.IsCompletedSuccessfully, "whoever awaited the show goes on");
        Assert.That(value(animation), Is.EqualTo(half), "no jump");
        Assert.That(string.Join(' ', others.Where(o => !o.Tween.IsRunning).Select(o => o.Name)), Is.EqualTo(stopped));

        Run.Step(30);
        Assert.That(hide.IsCompletedSuccessfully);
        Assert.That(value(animation), Is.EqualTo(hidden).Within(0.03));

        // The half second of delay keeps this hide waiting when its animation is destroyed. Its
        // task must then complete rather than stay open, or an awaiting flow would never continue.
        hide = animation.DoHide(0.5f);
        animation.Destroy();
        Assert.That(hide.IsCompletedSuccessfully, "no flow hangs on what is gone");
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void ACallThatStillWaitsIsNotTakenBack() => Run.Play(async () =>
    {
        var scale = Make<ScaleAnimation>(Scales);
        // This show waits 0.3 s, and the immediate Hide falls into that wait. At 0.25 s the scale
        // is still zero, and afterwards the show runs to full size, so Hide has not cancelled it.
        var late = scale.DoShow(0.3f);
        scale.Hide();
        await Wait.Seconds(0.25, default);
        Assert.That(scale.Transform.LocalScale.X, Is.Zero);
        await late;
        Assert.That(scale.Transform.LocalScale, Is.EqualTo(Vector3.One));
    });

    [Test]
    public void OwnDelaysComeBeforeTheMotionAndCanBeSkipped() => Run.Play(async () =>
    {
        var scale = Make<ScaleAnimation>("""{ "_showParams": { "_duration": 0.2, "_delay": 0.3, "_ease": "OutBack" }, "_hideParams": { "_scale": 0 } }""");
        scale.Hide();
        var start = Clock.Time;
        await scale.DoShow(0.1f);
        // The argument adds to the delay in the settings: 0.1 + 0.3 + 0.2 of motion make 0.6 s.
        Assert.That(Clock.Time - start, Is.EqualTo(0.6).Within(0.02));

        scale.Hide();
        start = Clock.Time;
        var highest = 0f;
        var show = scale.DoShowWithoutDelay();
        // OutBack overshoots and comes back, so the peak is visible only while the motion runs.
        // Sampling each frame catches it; the end value would be 1 with any ease.
        while (!show.IsCompleted)
        {
            await Wait.NextFrame(default);
            highest = MathF.Max(highest, scale.Transform.LocalScale.X);
        }
        Assert.That(Clock.Time - start, Is.EqualTo(0.2).Within(0.02));
        Assert.That(highest, Is.GreaterThan(1.05f), "the ease that the settings name");
    });

    [Test]
    public void AnImageThatIsSwitchedOffWhenHiddenComesBackWithAShow()
    {
        var color = Make<ImageColorAnimation>("""{ "_manageActivityState": true, "_hideParams": { "_color": "#FFFFFF00" } }""");
        color.DoHide(0);
        // After 17 frames the fade is not yet over, so the object must still be active. The last
        // check of this test finds it off after 20 frames.
        Run.Step(17);
        Assert.That(color.Object.Active, "it can be seen still");
        // Show interrupts this second hide. It must end the hide's task and leave the object on,
        // without the old hide switching it off later.
        var late = color.DoHide(0);
        color.Show();
        Assert.That((late.IsCompleted, color.Object.Active, color.Sprite.Color.A), Is.EqualTo((true, true, 1f)));

        // A show right after a hide must also win when both are animated.
        color.DoHide(0);
        color.DoShow(0);
        Assert.That(color.Object.Active);
        color.DoHide(0);
        Run.Step(20);
        Assert.That(color.Object.Active, Is.False);
    }

    [Test]
    public void AWaitingFadeLeavesTheRunningOneAlone() => Run.Play(async () =>
    {
        var fade = Make<FadeGroupAnimation>("""{ "_hideParams": { "_delay": 0.5 } }""");
        var image = fade.Object.Add<Image>();
        // The image was added after the fade component, so the group has to be rebuilt to take it
        // in.
        fade.Fade.Rebuild(true);
        fade.Hide();
        // The hide has its own delay of 0.5 s and is called while the show runs. The show
        // therefore reaches full opacity first, and only then does the hide bring it to zero.
        var show = fade.DoShow(0);
        var hide = fade.DoHide(0);
        await show;
        Assert.That(image.Color.A, Is.EqualTo(1));
        await hide;
        Assert.That(image.Color.A, Is.Zero);
    });

    [Test]
    public void APanelRemembersWhereItWasLaidOut()
    {
        // The panel is inactive and already placed when the animation is added and hidden. The
        // offset must count from that place: (100, 0, 0) with -300 in y gives (100, -300, 0), and
        // a show leads back to (100, 0, 0).
        var panel = new SceneObject("Menu", active: false);
        panel.Transform.LocalPosition = new(100, 0, 0);
        var move = panel.Add<MenuMove>();
        Json.Overwrite(move, """{ "_hideOffset": [0, -300, 0] }""");
        move.Hide();
        panel.SetActive(true);
        Assert.That(panel.Transform.LocalPosition, Is.EqualTo(new Vector3(100, -300, 0)));
        move.DoShow(0);
        Run.Step(30);
        Assert.That(panel.Transform.LocalPosition, Is.EqualTo(new Vector3(100, 0, 0)));

        // A Show given before the panel is first active does not last: on activation x and y are
        // at scale 0, while z keeps 1.
        var scaled = new SceneObject("Panel", active: false);
        scaled.Add<MenuScale>().Show();
        scaled.SetActive(true);
        Assert.That(scaled.Transform.LocalScale, Is.EqualTo(new Vector3(0, 0, 1)));
    }

    [Test]
    public void APopupSwingsPastItsSizeAndSettles()
    {
        var popup = Popup();
        var body = popup.Object.Find("Container")!.Transform;
        popup.Hide();
        Assert.That((body.LocalScale.X, body.Opacity), Is.EqualTo((0.5f, 0f)));

        var open = popup.DoShow(0);
        var seen = new SortedDictionary<int, (float Scale, float Alpha)>();
        // Each sample is taken before its step, so seen[ms] is the state after exactly ms
        // milliseconds. Opening must complete at 298 and not one step earlier.
        for (var ms = 0; ms <= 300; ms++)
        {
            seen[ms] = (body.LocalScale.X, body.Opacity);
            Assert.That(open.IsCompleted, Is.EqualTo(ms >= 298), $"at {ms} ms");
            Run.Step(1, 0.001);
        }
        Assert.That(seen[133].Alpha, Is.EqualTo(1));
        // The scale swings from 0.5 up to 1.06, back to 0.98 and then settles at 1.
        Assert.That((seen[166].Scale, seen[232].Scale, seen[298].Scale), Is.EqualTo((1.06f, 0.98f, 1f)));

        var close = popup.DoHide(0);
        Run.Step(232, 0.001);
        Assert.That(close.IsCompleted, Is.False);
        Run.Step(2, 0.001);
        // An animated close ends near 0.524, not at the 0.5 that Hide sets. Opacity is zero by
        // then.
        Assert.That((close.IsCompleted, MathF.Round(body.LocalScale.X, 3), body.Opacity), Is.EqualTo((true, 0.524f, 0f)));
    }

    [Test]
    public void AFigureComesWithItsClipAndThenIdles() => Run.Play(async () =>
    {
        var bell = Make<SkeletonUiAnimation>("""{ "_showParams": { "_animation": "Ring", "_idle": "Idle", "_waitAnimation": true }, "_hideParams": { "_animation": "Ring" } }""");
        var figure = bell.Get<SkeletonAnimation>()!;
        figure.Data = Resources.Load<SkeletonData>("Trials/Bell/Bell");
        string Playing() => figure.State.GetCurrent(0)!.Clip.Name;

        // With _waitAnimation the task lasts until Ring has played, so Idle is already looping
        // when the await returns. The hide settings lack that flag, and its task is complete at
        // once while Ring has just begun.
        await bell.DoShow(0);
        Assert.That((Playing(), figure.State.GetCurrent(0)!.Loop), Is.EqualTo(("Idle", true)));
        Assert.That(bell.DoHide(0).IsCompleted, "nobody asked to wait");
        Assert.That(Playing(), Is.EqualTo("Ring"));

        var show = bell.DoShow(0);
        // This replaces the clip that the first call waits for. If a replaced clip did not end the
        // wait, the await below would hang.
        bell.Show();
        await show;
        Assert.That(Playing(), Is.EqualTo("Idle"), "a replaced clip ends its call");

        // A missing idle clip is reported as an error and the show still finishes, whereas a
        // missing main clip makes the call throw.
        Json.Overwrite(bell, """{ "_showParams": { "_idle": "Nap" }, "_hideParams": { "_animation": "Nod" } }""");
        await bell.DoShow(0);
        Assert.That(Run.Errors.Single(), Does.Contain("Animation not found: Nap"));
        Assert.That(async () => await bell.DoHide(0), Throws.ArgumentException);
    });
}

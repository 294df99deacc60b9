/*
 * Presses, shows, hides, locks and reuses buttons loaded from templates, and checks sound, scale,
 * colour, collider and timing. Much of it is read from outside: helpers find the image named
 * "Image" and take its scale and shine, and PunchesOf steps the clock itself to turn that scale
 * into a list of punch times. Since time moves on during such a measurement, each check begins
 * where the one before it ended. Two tests count the bytes allocated on the current thread
 * instead.
 */
namespace Lumora.Tests;

public class ButtonsTests : GameTest
{
    private static readonly int ShinePosition = Shader.PropertyId("_shinyPosition");

    private static T Make<T>(string template) where T : Component => Resources.Load<SceneObject>(template)!.Copy().Get<T>()!;
    /// <summary>
    /// The shine is read from the image's own property block; the tests below see it at -6 when a
    /// press removes the band and at 6 when a pass has ended.
    /// </summary>
    private static float ShineOf(Component button) => ImageOf(button).Block.GetFloat(ShinePosition);
    private static float ScaleOf(Component button) => ImageOf(button).Transform.LocalScale.X;
    /// <summary>
    /// First throws when the template has no image of that name, so a renamed image fails the test
    /// instead of giving a wrong reading.
    /// </summary>
    private static Image ImageOf(Component button) => button.AllBelow<Image>().First(i => i.Name == "Image");

    /// <summary>Returns the times at which punches begin, in seconds from now.</summary>
    private List<double> PunchesOf(Component button, double seconds)
    {
        // rests counts the frames in a row in which the scale stood at exactly 1. It begins at
        // zero, so a punch within the first few frames of a measurement is not listed.
        var (begins, start, last, rests) = (new List<double>(), Clock.Time, ScaleOf(button), 0);
        while (Clock.Time - start < seconds)
        {
            Run.Step();
            var scale = ScaleOf(button);
            // Growth counts as a new punch only after more than five frames of rest. Without that,
            // each upward swing inside one punch would be listed as another.
            if (scale > last && rests > 5)
                begins.Add(Math.Round(Clock.Time - start, 1));
            rests = scale == last && scale == 1 ? rests + 1 : 0;
            last = scale;
        }
        return begins;
    }

    [Test]
    public void APressCanBeHeardFeltAndSeen()
    {
        // Pressing and letting go each vibrate once, which makes two in the end, while the sound
        // is checked right after the press.
        var felt = 0;
        Device.Vibration.Played += _ => felt++;
        var button = Make<NiceUiButton>("Toolkit/Button");
        button.OnDown(default);
        Assert.That(Velmoran.SoundManager.SoundsAudio, Has.Count.EqualTo(1));
        Run.Step(13);
        Assert.That(button.Container.LocalScale, Is.EqualTo(new Vector3(0.9f, 0.9f, 1)));
        button.OnUp(default);
        Run.Step(10);
        Assert.That((felt, button.Container.LocalScale), Is.EqualTo((2, Vector3.One)));

        // The button is destroyed in the middle of its press motion, which must end without an
        // error.
        button.OnDown(default);
        button.Object.Destroy();
        Run.Step(10);
        Assert.That(Run.Errors, Is.Empty);
    }

    [TestCase("Toolkit/Button")]
    [TestCase("Trials/Widgets/HomeButton")]
    public void AButtonWhoseClickTookItsCardAwayComesBackUnpressed(string template)
    {
        // With two dollar signs only the doubled braces are filled in, and the single ones remain
        // JSON. The pool reads its items in InitPool, so that call has to follow.
        Json.Overwrite(UIPool.Instance, $$"""{ "Items": [{ "Key": "Button", "SceneObject": "{{template}}" }] }""");
        UIPool.Instance.InitPool();
        var button = UIPool.Get<BaseUiButton>("Button")!;
        button.OnDown(default);
        Run.Step(20);
        button.OnUp(default);
        // No frame runs between letting go and the release, so the motion back to full size cannot
        // have played. Scale 1 on the next use must come from the reset of the pooled button.
        UIPool.Release(button);

        Assert.That(UIPool.Get<BaseUiButton>("Button"), Is.SameAs(button));
        Assert.That(button.GetBelow<Image>()!.Transform.WorldScale.X, Is.EqualTo(1));
    }

    [Test]
    public void AShinyButtonsRepeatsMakeNoGarbage()
    {
        var button = Make<ShinyButton>("Toolkit/ButtonShiny");
        button.StartPunch(0);
        // Punches begin 3.8 s apart. These 5 s cover the first two, so one-time allocations are
        // done; the 180 frames after them reach 8 s and include the start of the third at 7.6 s.
        Run.Step(300);
        // The tuple is evaluated from left to right, so whatever ShineOf allocates comes before
        // the byte count is taken.
        var (shine, before) = (ShineOf(button), GC.GetAllocatedBytesForCurrentThread());
        Run.Step(180);
        Assert.That(GC.GetAllocatedBytesForCurrentThread() - before, Is.Zero);
        Assert.That((shine, ScaleOf(button) != 1, ShineOf(button) < 6), Is.EqualTo((6f, true, true)), "the third has begun meanwhile");
    }

    [Test]
    public void AShinyButtonPunchesEveryFewSecondsUnlessItIsPressed()
    {
        var button = Make<ShinyButton>("Toolkit/ButtonShiny");
        button.StartPunch(0);
        button.StartPunch(1);
        // Had the first call survived, its punches would show up between these. Times are rounded
        // to a tenth, hence a tolerance slightly above 0.1.
        Assert.That(PunchesOf(button, 9), Is.EqualTo([1, 4.8, 8.6]).Within(0.11), "the second call replaced the first");

        button.OnDown(default);
        Assert.That(ShineOf(button), Is.EqualTo(-6), "the band is gone");
        Run.Step(13);
        Assert.That(ScaleOf(button), Is.EqualTo(1));
        // Six seconds are longer than the 3.8 s between punches, so an empty list means that
        // holding the button suspends them.
        Assert.That(PunchesOf(button, 6), Is.Empty, "it is held");
        button.OnUp(default);
        Assert.That(ShineOf(button), Is.EqualTo(6));
        // Letting go starts a new wait of 3 s, and the next punch follows 3.8 s later.
        Assert.That(PunchesOf(button, 7), Is.EqualTo([3, 6.8]).Within(0.11));

        button.SetLocked(true);
        // Locking switches the collider off and makes the image half transparent; it also ends the
        // punches, as the next check shows.
        Assert.That((button.Collider!.Enabled, ImageOf(button).Color.A), Is.EqualTo((false, 127 / 255f)));
        Assert.That(PunchesOf(button, 5), Is.Empty);
    }

    [Test]
    public void WhatIsParkedIsNotPunched()
    {
        var button = Make<ShinyButton>("Toolkit/ButtonShiny");
        button.StartPunch(1);
        // Parking the object must drop the punch that was due after one second, and using it again
        // must not bring it back.
        button.Object.EndUse();
        button.Object.BeginUse();
        Assert.That(PunchesOf(button, 3), Is.Empty, "its next user asked for nothing");
    }

    // The punch is stopped while it plays (1.4 s), or in the pause after it (2.5 s).
    [TestCase(1.4, false, true)]
    [TestCase(1.4, true, false)]
    [TestCase(2.5, false, false)]
    [TestCase(2.5, true, false)]
    public void OnlyStoppingAPunchStopsThoseAfterIt(double at, bool scale, bool goesOn)
    {
        var punch = Make<PunchScaleContainer>("Toolkit/ButtonCheck");
        var shrunk = 0;
        punch.Scaled += () => shrunk++;
        // The first punch begins after 1 s, so 1.4 s lies inside it and 2.5 s in the pause that
        // follows. Scaled has been raised once in both cases.
        punch.StartPunch(1);
        Run.Step((int)(at * 60));
        Assert.That(shrunk, Is.EqualTo(1));
        // With false, a punch that is playing is left alone and the next one still comes. With
        // true, or during the pause, the whole series ends; four more seconds are enough to see a
        // second punch.
        punch.StopPunch(scale);
        Run.Step(60 * 4);
        Assert.That(shrunk, Is.EqualTo(goesOn ? 2 : 1));
    }

    [Test]
    public void CheckMarkAndLabelTakeTurnsWhileTheButtonIsShown()
    {
        var button = Make<GreenCheckButton>("Toolkit/ButtonCheck");
        string Shown() => (IsSeen(button.CheckAnimation) ? "check" : "") + (IsSeen(button.LabelAnimation) ? "label" : "");
        button.Hide();
        // Hiding what is already hidden has nothing to wait for.
        Assert.That(button.DoHide().IsCompleted);
        Assert.That(button.Button.Object.Active, Is.False);

        button.Show();
        var turns = new List<string>();
        // The state is read before each step, so the entries stand for seconds 0 to 8.
        for (var i = 0; i < 9; i++, Run.Step(60))
        {
            // Neither a click nor another call to show the button may disturb the turns.
            button.Button.OnClick();
            button.Show();
            turns.Add(Shown());
        }
        Assert.That(turns, Is.EqualTo(["check", "check", "label", "label", "check", "check", "label", "label", "label"]));

        var hide = button.DoHide();
        // Each new call must end the task of the one it replaces at once, in both directions, or
        // whoever awaits it would hang.
        button.Show();
        Assert.That(hide.IsCompleted && button.Button.Object.Active, "the show takes over");
        var show = Reshow(button);
        button.Hide();
        Assert.That(show.IsCompleted);
        Run.Step(60 * 4);
        Assert.That((Shown(), button.Button.Collider!.Enabled, ScaleOf(button)), Is.EqualTo(("", false, 1f)), "hidden it stays, and still");
    }

    [TestCase(true)]
    [TestCase(false)]
    public void AClickOnAnOrdersButtonEndsTheTurns(bool hides)
    {
        var button = Make<TaskListElementGreenButton>("Toolkit/ButtonOrder");
        // The flag is spelled out because a C# bool prints as "True", which JSON does not accept.
        Json.Overwrite(button, $$"""{ "_isHidingOnClick": {{(hides ? "true" : "false")}} }""");
        button.Hide();
        button.DoShow(true);
        Run.Step(25);
        Assert.That((button.Transform.LocalScale.X, ImageOf(button).Color.A, button.Button.Collider!.Enabled), Is.EqualTo((1f, 1f, true)));

        // The click comes in the middle of the first turn.
        Run.Step(60);
        button.Button.OnClick();
        Run.Step(30);
        // The label swells in answer to the click. The button hides, if it is set to, only after
        // that.
        Assert.That(button.LabelAnimation.Transform.LocalScale.X, Is.GreaterThan(1.1f));
        Run.Step(40);
        Assert.That((button.IsShowed, ImageOf(button).Color.A), Is.EqualTo(hides ? (false, 0f) : (true, 1f)));
        // The collider stays on even when the click has hidden the button.
        Assert.That(button.Button.Collider.Enabled, "whoever owns it takes it away");
        // A button that stays goes on punching, and one that has hidden itself does not.
        Assert.That(PunchesOf(button, 3).Count, Is.EqualTo(hides ? 0 : 1));

        button.Show();
        Assert.That((button.Transform.LocalScale.X, ImageOf(button).Color.A), Is.EqualTo((1f, 1f)));
        Assert.That(PunchesOf(button, 2), Is.EqualTo([1]).Within(0.11), "a show always begins anew");

        button.DoHide();
        Run.Step(20);
        Assert.That((button.Button.Object.Active, button.IsShowed), Is.EqualTo((false, false)));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void AnOrdersButtonTakesClicksOnceItHasComeIn()
    {
        var button = Make<TaskListElementGreenButton>("Toolkit/ButtonOrder");
        button.Hide();
        button.DoShow(true);
        // After a tenth of a second the button is still coming in and must not take clicks yet.
        Run.Step(6);
        Assert.That(button.Button.Collider!.Enabled, Is.False);
        Run.Step(60);
        Assert.That((button.Button.Collider!.Enabled, button.Transform.LocalScale.X), Is.EqualTo((true, 1f)));
    }

    [TestCase("Toolkit/ButtonCheck")]
    [TestCase("Toolkit/ButtonOrder")]
    public void TheTurnsBeginAnewWhenAPageOpensAgain(string template)
    {
        var button = Make<GreenCheckButton>(template);
        button.Hide();
        button.Show();
        button.Object.EndUse();
        button.Object.BeginUse();
        // The earlier round was cut off by parking. Exactly one punch in 3 s shows that a new
        // round has begun and that the old one does not run beside it.
        button.DoShow(true);
        Assert.That(PunchesOf(button, 3), Has.Count.EqualTo(1));
    }

    [TestCase("Toolkit/ButtonCheck")]
    [TestCase("Toolkit/ButtonOrder")]
    public void AButtonOfACardThatIsUsedAgainComesInOnce(string template)
    {
        var button = Make<GreenCheckButton>(template);
        button.Hide();
        button.Show();
        button.Object.EndUse();
        button.Object.BeginUse();
        button.Hide();
        // Each thing that lands on the board asks for the button again.
        for (var i = 0; i < 8; i++, Run.Step(6))
            button.DoShow(true);
        // The eight calls come six frames apart, and an order's button still has its collider off
        // after six frames. If each call started the entrance again, it could not be finished
        // here.
        Assert.That((button.Button.Collider!.Enabled, button.Transform.LocalScale.X), Is.EqualTo((true, 1f)));
    }

    [TestCase("Toolkit/ButtonCheck")]
    [TestCase("Toolkit/ButtonOrder")]
    public void ACardMayGoWhileItsButtonComesOrGoes(string template)
    {
        var (coming, going) = (Make<GreenCheckButton>(template), Make<GreenCheckButton>(template));
        // One task is showing and the other hiding when their objects go. Both must have ended
        // successfully, not cancelled or failed, with no frame in between.
        Task[] tasks = [Reshow(coming), going.DoHide()];
        coming.Object.Destroy();
        going.Object.Destroy();
        Assert.That(tasks, Is.All.Property(nameof(Task.IsCompletedSuccessfully)).True);
    }

    [Test]
    public void AHiddenBadgeRests()
    {
        var badge = new SceneObject("Badge").Add<BadgeAnimation>();
        badge.Skeleton.Data = Resources.Load<SkeletonData>("Trials/Bell/Bell");
        Json.Overwrite(badge, """{ "_showParams": { "_animation": "Ring", "_interruption": "Idle", "_interruptionDelay": 2 }, "_hideParams": { "_idle": "Idle" } }""");
        var begun = new List<string>();
        badge.Skeleton.State.Start += entry => begun.Add(entry.Clip.Name);
        badge.Show();
        badge.Show();
        // The interruption comes after 2 s, and ten more frames make sure that it has begun.
        Run.Step(60 * 2 + 10);
        Assert.That(begun, Is.EqualTo(["Ring", "Ring", "Idle"]));
        badge.Hide();
        badge.Show();
        badge.Hide();
        Run.Step(60 * 5);
        // The three clips checked above are skipped. If the round of an earlier Show were still
        // running, Ring would appear again within these five seconds.
        Assert.That(begun.Skip(3), Is.All.EqualTo("Idle"), "no old round goes on");
        Assert.That(badge.Skeleton.Enabled, Is.False);

        // The page closes while the badge plays, and opens again.
        badge.Show();
        badge.Object.EndUse();
        badge.Object.BeginUse();
        // Clips begun before the page closed are dropped, so Ring must come from the new Show.
        begun.Clear();
        badge.Show();
        Run.Step(60);
        Assert.That(begun, Has.Member("Ring"));
    }

    [Test]
    public void IdleButtonsAllocateNothing()
    {
        for (var i = 0; i < 10; i++)
        {
            // With a delay of 1000 s the buttons only wait, which is the state to be measured. The
            // first 100 frames let one-time allocations happen before counting.
            Make<ShinyButton>("Toolkit/ButtonShiny").StartPunch(1000);
            Make<GreenCheckButton>("Toolkit/ButtonCheck").Loop(1000);
        }
        Run.Step(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run.Step(100);
        Assert.That(GC.GetAllocatedBytesForCurrentThread() - before, Is.Zero);
    }

    /// <summary>
    /// A part can be hidden by switching its object off or by shrinking it to zero, so both are
    /// checked.
    /// </summary>
    private static bool IsSeen(BaseUiAnimation part) => part.Object.Active && part.Transform.LocalScale.X > 0;

    /// <summary>
    /// Hiding first gives DoShow a full entrance to play, so the returned task is still open.
    /// </summary>
    private static Task Reshow(GreenCheckButton button)
    {
        button.Hide();
        return button.DoShow(true);
    }
}

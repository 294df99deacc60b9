/*
 * Checks the curtain that covers the screen during loading: when it comes and goes, what it waits
 * for and what may happen over it. Fade keeps one curtain at a time, in a plain or a splash form,
 * and the tests find it in the scene by its type. An advertisement is played by a task that a test
 * controls, which stands between the full curtain and the end of Show.
 */
using Lumora.Scenes;
using Velmoran.AssetManagement;

namespace Lumora.Tests;

public class CurtainTests : ShellTest
{
    private static readonly Color Rose = new(1, 0.4f, 0.6f, 0.2f);

    /// <summary>
    /// Compares the exact type, because a search for the plain curtain could also return one of a
    /// derived type. More than one match throws.
    /// </summary>
    private static T? Find<T>() where T : FadeRecyclable => Scene.FindAll<T>().SingleOrDefault(f => f.GetType() == typeof(T));
    /// <summary>
    /// Gives a colour with alpha 0 when there is no plain curtain.
    /// </summary>
    private static Color32 Plain => Find<FadeRecyclable>()?.Get<Image>()!.Color ?? default;

    [Test]
    public void TheNextPopupTakesTheCurtainAwayOnceTheAdvertisementIsOver()
    {
        var (shows, advertisement) = (0, new TaskCompletionSource());
        Fade.ShowStarted += () => shows++;
        Fade.SetAfterShowFunc(() => advertisement.Task);
        Assert.That(Fade.Progress, Is.Null);
        var show = Fade.Show(0.5f, true, null);
        // Calls made while a curtain is coming return finished tasks and start nothing; the count
        // of 1 below confirms it.
        Assert.That(Fade.Show(0.5f, true, null).IsCompleted && Fade.ShowRegular(0.5f).IsCompleted, "one is on its way");
        Rest();
        Fade.Progress!.Report(0.5f);
        Rest();
        Assert.That((shows, show.IsCompleted, Find<SplashFadeRecyclable>()!.GetBelow<ProgressBar>()!.Value), Is.EqualTo((1, false, 0.5f)));
        Assert.That(Player.Find("Energy"), Is.Null, "the top bar has gone");
        // The curtain is long up, yet Show completes only with the advertisement, in the same
        // call.
        advertisement.SetResult();
        Assert.That(show.IsCompleted);

        // A message box may appear over the curtain without ending it, but a popup takes it away
        // along with its progress.
        Open<QuestionBox>();
        Assert.That(Find<SplashFadeRecyclable>(), Is.Not.Null);
        Close<QuestionBox>();
        Open<GiftPopup>();
        Assert.That((Find<SplashFadeRecyclable>(), Fade.Progress), Is.EqualTo(((SplashFadeRecyclable?)null, (IProgress<float>?)null)));
    }

    [Test]
    public void TheColourOfThePlainCurtainStays()
    {
        Run.Play(() => Fade.Show(0.2f, Rose));
        // The alpha of 0.2 that was passed in is ignored: a finished curtain is opaque.
        var full = (Color32)(Rose with { A = 1 });
        Assert.That((Plain, Fade.Progress), Is.EqualTo((full, (IProgress<float>?)null)));
        Run.Play(() => Fade.Hide(0.5f, 0.2f));
        Assert.That(Find<FadeRecyclable>(), Is.Null);
        // No colour is given this time, so the rose of the last curtain must still be there.
        Run.Play(() => Fade.ShowRegular(0.2f));
        Assert.That(Plain, Is.EqualTo(full));
    }

    [Test]
    public void ALateHideLeavesTheNextCurtainAlone()
    {
        Run.Play(() => Fade.ShowRegular(0.1f));
        // The second hide takes over and the first completes with it. Had the slower one run on,
        // it would fade the next curtain at 0.5 seconds.
        var (late, early) = (Fade.Hide(0.5f), Fade.Hide(0.2f));
        Rest(0.25);
        Assert.That((late.IsCompleted, early.IsCompleted), Is.EqualTo((true, true)));
        Run.Play(() => Fade.ShowRegular(0.1f));
        Rest();
        Assert.That((Plain.A, Find<FadeRecyclable>()!.BoxCollider!.Enabled), Is.EqualTo((255, true)));
    }

    [TestCase(true)]
    [TestCase(false)]
    public void AnAdvertisementThatFailsHoldsNobodyUp(bool isCancelled)
    {
        ExpectedErrors.Add("no network");
        Fade.SetAfterShowFunc(() => isCancelled ? Task.FromCanceled(new(true)) : Task.FromException(new IOException("no network")));
        Run.Play(() => Fade.ShowRegular(0.1f));
        // Both endings let Show complete; a failure is logged as one error, a cancellation is not
        // an error.
        Assert.That(Run.Errors.Count(), Is.EqualTo(isCancelled ? 0 : 1));
    }

    [Test]
    public void TheErrorDialogCanBeAnsweredOverTheCurtain() => Run.Play(async () =>
    {
        await Fade.Show(0.2f, true, null);
        using var loading = new BlockerScope(LayerManager.MessageBox, true);
        // Both questions are asked at once but shown in turn. The first has no Close, and the
        // second appears after Retry has answered the first.
        var (must, may) = (LoadingErrorResolveDialog.RetryResolver.GetResolve(), LoadingErrorResolveDialog.RetryAndCancelResolver.GetResolve());
        await Wait.Seconds(0.8, Game.Running);
        Assert.That(Player.Find("Close"), Is.Null);
        await Player.Tap("Retry");
        Assert.That(await must, Is.EqualTo(LoadingErrorResolve.Retry));
        await Wait.Seconds(0.8, Game.Running);
        await Player.Tap("Close");
        Assert.That(await may, Is.EqualTo(LoadingErrorResolve.Cancel));
    });
}

/*
 * Concrete popups, boxes and pages for the tests, built on three abstract bases whose overrides
 * report their steps to the static Stage. Tell writes a step to Stage.Told and then runs the fault
 * planted for it, if there is one. Animate does the same, then either completes the animation at
 * once or queues its completion for the test to run. Stage is shared by the whole test run, so
 * what one test leaves there is seen by the next unless it is cleared.
 */
using Velmoran.UI;

namespace Velmoran.Tests;

// A view is known by its class, so each view that a test needs has a class of its own.
public sealed class PopupA : TestPopup;
public sealed class PopupB : TestPopup;
public sealed class PopupC : TestPopup;
public sealed class BoxA : TestBox;
public sealed class BoxB : TestBox;
public sealed class BoxC : TestBox;
public sealed class PageMain : TestPage, IMainPage;
public sealed class PageLoading : TestPage, ILoadingPage;
public sealed class PageA : TestPage;
public sealed class PageB : TestPage;
public sealed class PageC : TestPage;

/// <summary>Controls what the test views do, and records what happens to them.</summary>
public static class Stage
{
    public static List<string> Told { get; } = [];
    /// <summary>Whether animations end inside the call. Otherwise the test ends them.</summary>
    public static bool IsQuick { get; set; }
    /// <summary>The calls that end the running animations, the oldest first.</summary>
    public static Queue<Action> Running { get; } = new();
    /// <summary>The faults that happen once each, by the name of the step in which they do.</summary>
    public static Dictionary<string, Action> Faults { get; } = [];

    public static void Tell(View view, string step)
    {
        // The step is logged before its fault runs, so the log shows it even when the fault
        // throws.
        Told.Add($"{view.Type.Name}.{step}");
        // Remove takes the fault out before it runs, so reaching the same step again from inside
        // it does not set it off twice. The key has no view name, so the first view to reach the
        // step takes the fault.
        if (Faults.Remove(step, out var fault))
            fault();
    }

    public static void Animate(View view, string step, View? other, Action complete)
    {
        // The neighbour is part of the step: PopupA over PopupB gives "PopupA.playOpen(PopupB)",
        // and over nothing "PopupA.playOpen()". A fault for an animation needs the same key,
        // parentheses included. If it throws, the animation is neither completed nor queued.
        Tell(view, $"{step}({other?.Type.Name})");
        if (IsQuick)
            complete();
        else
            Running.Enqueue(complete);
    }

    /// <summary>
    /// Joins the steps with spaces and empties the log, so each call returns only what has happened
    /// since the last one.
    /// </summary>
    public static string TakeTold()
    {
        var heard = string.Join(" ", Told);
        Told.Clear();
        return heard;
    }
}

public abstract class TestPopup : BaseAddressablePopup
{
    protected override void OnCreate() => Stage.Tell(this, "create");
    protected override Task OnCreateAsync()
    {
        Stage.Tell(this, "createAsync");
        return Task.CompletedTask;
    }

    protected override Task OnBeforeOpenStartAsync(ViewParam? param)
    {
        Stage.Tell(this, "beforeOpen");
        return Task.CompletedTask;
    }

    protected override void OnOpenStart(ViewParam? param) => Stage.Tell(this, "onOpenStart");
    protected override void OnOpenComplete() => Stage.Tell(this, "onOpenComplete");
    protected override void OnCloseStart() => Stage.Tell(this, "onCloseStart");
    protected override void OnCloseComplete() => Stage.Tell(this, "onCloseComplete");

    protected override void PlayAnimationOpen(View? previousView) => Stage.Animate(this, "playOpen", previousView, CompleteAnimationOpen);
    protected override void PlayAnimationClose(View? nextView) => Stage.Animate(this, "playClose", nextView, CompleteAnimationClose);
}

/// <summary>
/// Boxes report only their animations, so no "create" or "onOpenStart" of a box is to be expected
/// in the log.
/// </summary>
public abstract class TestBox : BaseAddressableMessageBox
{
    protected override void PlayAnimationOpen(View? previousView) => Stage.Animate(this, "playOpen", previousView, CompleteAnimationOpen);
    protected override void PlayAnimationClose(View? nextView) => Stage.Animate(this, "playClose", nextView, CompleteAnimationClose);
}

public abstract class TestPage : BaseAddressablePage
{
    protected override void OnCreate() => Stage.Tell(this, "create");

    protected override Task OnBeforeOpenStartAsync(ViewParam? param)
    {
        Stage.Tell(this, "beforeOpen");
        return Task.CompletedTask;
    }

    protected override void OnOpenStart(ViewParam? param) => Stage.Tell(this, "onOpenStart");
    protected override void OnOpenComplete() => Stage.Tell(this, "onOpenComplete");
    protected override void OnCloseStart() => Stage.Tell(this, "onCloseStart");
    protected override void OnCloseComplete() => Stage.Tell(this, "onCloseComplete");

    protected override void PlayAnimationOpen(View? previousView) => Stage.Animate(this, "playOpen", previousView, CompleteAnimationOpen);
    protected override void PlayAnimationClose(View? nextView) => Stage.Animate(this, "playClose", nextView, CompleteAnimationClose);
}

using System.Collections;
using Engine;

namespace Velmoran;

/// <summary>Runs actions a little later, in scaled game time, also across scene changes.</summary>
public sealed class DelayedCall : Component
{
    private static DelayedCall? _instance;

    public static DelayedCall Instance
    {
        get
        {
            if (_instance != null)
                return _instance;
            var o = new SceneObject(nameof(DelayedCall));
            o.KeepAcrossScenes();
            return _instance = o.Add<DelayedCall>();
        }
    }

    /// <summary>Runs an action after some seconds, and never inside this call, not even without a delay.</summary>
    public static Routine Run(float delay, Action? action) => Instance.StartRoutine(AfterSeconds(delay, action));

    /// <summary>
    /// Runs an action after some seconds, unless the owner's present use ends sooner. Nothing comes late to an object that is gone or back in its
    /// pool.
    /// </summary>
    public static Routine Run(Component owner, float delay, Action? action) => owner.StartRoutine(AfterSeconds(delay, action));

    /// <summary>Runs an action at the end of the given number of frames after this one.</summary>
    public static Routine Run(int framesDelay, Action? action) => Instance.StartRoutine(AfterFrames(framesDelay, action));

    public static Routine RunNextFrame(Action? action) => Instance.StartRoutine(NextFrame(action));
    public static Routine OnNextFrameRun(Action? action) => RunNextFrame(action);

    public static void Stop(Routine? call) => call?.Stop();
    public static void StopAll() => Instance.StopRoutines();

    private static IEnumerator AfterSeconds(float delay, Action? action)
    {
        yield return Wait.Seconds(delay, Instance.Alive);
        action?.Invoke();
    }

    private static IEnumerator AfterFrames(int frames, Action? action)
    {
        do
            yield return Wait.EndOfFrame(Instance.Alive);
        while (frames-- > 0);
        action?.Invoke();
    }

    private static IEnumerator NextFrame(Action? action)
    {
        yield return null;
        action?.Invoke();
    }
}

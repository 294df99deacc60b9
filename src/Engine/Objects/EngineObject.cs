using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// The base class of everything that can be destroyed. A destroyed object equals null and converts to false, while its plain fields stay readable. So
/// test engine objects with ==, not with "is null", "?." or "??".
/// </summary>
public abstract class EngineObject
{
    internal List<Tween>? BoundTweens;

    public virtual string Name { get; set; } = "";
    public bool IsDestroyed { get; private protected set; }
    /// <summary>Whether the destruction has begun, after which nothing switches the object on again.</summary>
    private protected bool IsEnding { get; private set; }

    public static implicit operator bool([NotNullWhen(true)] EngineObject? o) => o is { IsDestroyed: false };

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || (a is null ? b!.IsDestroyed : b is null && a.IsDestroyed);

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public override bool Equals(object? o) => ReferenceEquals(this, o);
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>Destroys the object within the call. A second call does nothing, not even from inside the destruction.</summary>
    public void Destroy()
    {
        if (IsDestroyed || IsEnding)
            return;
        IsEnding = true;
        DestroyNow();
    }

    /// <summary>Ends the tweens that are bound to this object, with or without bringing them to their final values.</summary>
    public void KillTweens(bool complete = false) => KillTweens(complete, onlyBound: true);

    /// <summary>Ends all tweens of this object, because it is destroyed or goes back to a pool and nothing may change it any more.</summary>
    internal virtual void EndTweens() => KillTweens(complete: false, onlyBound: false);

    /// <summary>Frees what the object holds beside plain memory, when it is destroyed.</summary>
    protected virtual void Release() { }

    private protected virtual void DestroyNow()
    {
        IsDestroyed = true;
        Release();
        EndTweens();
    }

    private void KillTweens(bool complete, bool onlyBound)
    {
        if (BoundTweens is not { Count: > 0 } running)
            return;

        // Only the tweens that run now are ended. A flow that goes on here may start new ones, or bind a tween to something else.
        foreach (var tween in running.ToArray())
            if (ReferenceEquals(onlyBound ? tween.Target : tween.Owner, this))
                tween.Kill(complete);
    }
}

public static class EngineObjects
{
    /// <summary>
    /// Whether the object is neither null nor destroyed. For references held as an interface or an unbound type parameter, where == compares plainly.
    /// </summary>
    public static bool IsAlive([NotNullWhen(true)] this object? o) => o is EngineObject e ? !e.IsDestroyed : o is not null;
}

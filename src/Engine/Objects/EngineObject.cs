using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// The base of all that can be destroyed. A destroyed object equals null and converts to false, while its
/// plain fields stay readable. So test engine objects with ==, not with "is null", "?." or "??".
/// </summary>
public abstract class EngineObject
{
    internal List<Tween>? BoundTweens;

    public virtual string Name { get; set; } = "";
    public bool IsDestroyed { get; private protected set; }
    /// <summary>Its end has begun: nothing switches it on again.</summary>
    private protected bool IsEnding { get; private set; }

    public static implicit operator bool([NotNullWhen(true)] EngineObject? o) => o is { IsDestroyed: false };

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || (a is null ? b!.IsDestroyed : b is null && a.IsDestroyed);

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public override bool Equals(object? o) => ReferenceEquals(this, o);
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>Destroys within the call. Doing it twice does nothing, also from inside its own end.</summary>
    public void Destroy()
    {
        if (IsDestroyed || IsEnding)
            return;
        IsEnding = true;
        DestroyNow();
    }

    /// <summary>Ends the tweens bound to this object, with or without bringing them to their end.</summary>
    public void KillTweens(bool complete = false) => KillTweens(complete, onlyBound: true);

    /// <summary>The object's end, or its way back to a pool: nothing writes to it any more.</summary>
    internal virtual void EndTweens() => KillTweens(complete: false, onlyBound: false);

    /// <summary>What an asset holds beside plain memory is freed here.</summary>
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

        // Only those that run now: whoever wakes up here may start new ones, or bind a tween to something else.
        foreach (var tween in running.ToArray())
            if (ReferenceEquals(onlyBound ? tween.Target : tween.Owner, this))
                tween.Kill(complete);
    }
}

public static class EngineObjects
{
    /// <summary>For references held as an interface or as an unbound type parameter, where == compares plainly.</summary>
    public static bool IsAlive([NotNullWhen(true)] this object? o) => o is EngineObject e ? !e.IsDestroyed : o is not null;
}

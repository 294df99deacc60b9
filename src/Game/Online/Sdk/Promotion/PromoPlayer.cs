namespace Lumora.Online;

/// <summary>
/// Plays the clip of a promo box. The game has no decoder for films, so this one only says that it cannot; a build that has
/// one overrides it.
/// </summary>
public class PromoPlayer : Component
{
    public event Action<PromoPlayer, string>? ErrorReceived;

    /// <summary>The clip's file.</summary>
    public string Source { get; set; } = "";

    public virtual bool IsPlaying => false;

    public virtual void Play() => Fail("This game cannot play films.");
    public virtual void Stop() { }

    protected void Fail(string message) => ErrorReceived.Raise(this, message);
}

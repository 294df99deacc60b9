namespace Lumora.Online;

/// <summary>
/// Plays the clip of a promotion box. The game cannot decode films, so this class only reports an error. A build with a decoder overrides it.
/// </summary>
public class PromoPlayer : Component
{
    public event Action<PromoPlayer, string>? ErrorReceived;

    /// <summary>The path of the clip's file.</summary>
    public string Source { get; set; } = "";

    public virtual bool IsPlaying => false;

    public virtual void Play() => Fail("This game cannot play films.");
    public virtual void Stop() { }

    protected void Fail(string message) => ErrorReceived.Raise(this, message);
}

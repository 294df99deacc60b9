namespace Lumora.Online;

/// <summary>
/// Plays the film in the box about another game. The game itself cannot play films, so this class only reports an error. A build that can overrides
/// it.
/// </summary>
public class PromoPlayer : Component
{
    public event Action<PromoPlayer, string>? ErrorReceived;

    /// <summary>The path of the file that contains the film.</summary>
    public string Source { get; set; } = "";

    public virtual bool IsPlaying => false;

    public virtual void Play() => Fail("This game cannot play films.");
    public virtual void Stop() { }

    protected void Fail(string message) => ErrorReceived.Raise(this, message);
}

namespace Lumora.Heroine;

/// <summary>The heroine in an episode. She does nothing by herself.</summary>
public sealed class StoryNolaView : BaseNolaView
{
    [Stored] private string _idle = "";
    [Stored] private string _happyReaction = "";
    [Stored] private string _suitReactions = "";
    /// <summary>For scenes that show her from close up. Elsewhere a new face is shown off as an outfit is.</summary>
    [Stored] private string _lumoraReaction = "";

    public override void Idle() => PlayAnimation(_idle, true);
    public override Task SuitReaction(bool toIdle) => PlayOnce(_suitReactions, toIdle ? Idle : null);
    public override Task LumoraReaction(bool toIdle) => string.IsNullOrEmpty(_lumoraReaction) ? SuitReaction(toIdle) : PlayOnce(_lumoraReaction, toIdle ? Idle : null);
    public override Task HappyReaction(bool toIdle) => PlayOnce(_happyReaction, toIdle && !string.IsNullOrWhiteSpace(_idle) ? Idle : null);
}

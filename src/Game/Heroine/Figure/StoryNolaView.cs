namespace Lumora.Heroine;

/// <summary>Nola's figure in an episode. It plays only the clips that the episode asks for.</summary>
public sealed class StoryNolaView : BaseNolaView
{
    [Stored] private string _idle = "";
    [Stored] private string _happyReaction = "";
    [Stored] private string _suitReactions = "";
    /// <summary>The reaction to a new face, for scenes that show Nola from close up. When it is blank, the reaction to an outfit is played.</summary>
    [Stored] private string _lumoraReaction = "";

    public override void Idle() => PlayAnimation(_idle, true);
    public override Task SuitReaction(bool toIdle) => PlayOnce(_suitReactions, toIdle ? Idle : null);
    public override Task LumoraReaction(bool toIdle) => string.IsNullOrEmpty(_lumoraReaction) ? SuitReaction(toIdle) : PlayOnce(_lumoraReaction, toIdle ? Idle : null);
    public override Task HappyReaction(bool toIdle) => PlayOnce(_happyReaction, toIdle && !string.IsNullOrWhiteSpace(_idle) ? Idle : null);
}

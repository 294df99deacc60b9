namespace Lumora.Heroine;

/// <summary>The heroine in an episode. She does nothing by herself.</summary>
public sealed class StoryNolaView : BaseNolaView
{
    [Stored] private string _idle = "";
    [Stored] private string _happyReaction = "";
    [Stored] private string _suitReactions = "";

    public override void Idle() => PlayAnimation(_idle, true);
    public override Task SuitReaction(bool toIdle) => PlayOnce(_suitReactions, toIdle ? Idle : null);
    public override Task LumoraReaction(bool toIdle) => SuitReaction(toIdle);
    public override Task HappyReaction(bool toIdle) => PlayOnce(_happyReaction, toIdle && !string.IsNullOrWhiteSpace(_idle) ? Idle : null);
}

using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>
/// What the lessons about generators have in common: steps that put a gift on the board, merge two equal tokens, and explain and tap a
/// generator.
/// </summary>
public abstract partial class GeneratorTutorialRunner : BoardTutorialRunner
{
    public override TutorialQueue Queue { get; } = [];

    protected abstract AnalyticsHelper Analytics { get; }

    public override void OnStarted()
    {
        base.OnStarted();
        WhileRunning.Register(GiveBack);
    }

    /// <summary>Finds a generator on the board that can be used. Without a level, any level will do. Null if there is none.</summary>
    protected TokenWrapper? FindGenerator(TokenType type, int? level = null) =>
        Board.Grid.FindAny(token => token.Type == type && (level is null || token.Level == level) && token.Modifier is ParentTokenModifier);

    // The board's restrictions are lifted here, however the lesson has ended.
    private void GiveBack()
    {
        MergeTutorialRunner_V2.StopListening();
        MergeTutorialRunner_V2.ReleaseHand();
        MergeHintController.Stop();
        if (Board == null || Board.Grid == null)
            return;
        Board.IsGeneratorEnabled = true;
        Board.Grid.SetDropEnabled(true);
        foreach (var holder in Board.Grid.Holders)
            holder.DragElement.CanDrag = holder.Token.CanDrag;
    }
}

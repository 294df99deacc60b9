using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>
/// What the lessons about generators share: a gift is put on the board, two of a kind are merged, and what comes of it is
/// looked up and tapped.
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

    /// <summary>On the board, where it can be used.</summary>
    protected TokenWrapper? FindGenerator(TokenType type, int? level = null) =>
        Board.Grid.FindAny(token => token.Type == type && (level is null || token.Level == level) && token.Modifier is ParentTokenModifier);

    // However the lesson has ended.
    private void GiveBack()
    {
        TokenWrapper.Down -= MergeTutorialRunner_V2.OnTokenDown;
        TokenWrapper.DroppedOver -= MergeTutorialRunner_V2.OnTokenDrop;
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

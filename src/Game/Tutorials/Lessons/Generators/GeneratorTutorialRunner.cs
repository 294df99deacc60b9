using Lumora.Merge;
using Lumora.Story;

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
        MergeTutorialRunner_V2.GiveBack();
        if (Board != null)
            Board.IsGeneratorEnabled = true;
    }
}

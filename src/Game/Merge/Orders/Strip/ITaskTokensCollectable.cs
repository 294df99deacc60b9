using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>An entry of the order strip that wants tokens from the board.</summary>
public interface ITaskTokensCollectable
{
    List<TaskTargetData> Items { get; }

    /// <summary>Reserves a cell for a token of that chain, so that the next token gets another one. Null when none is left.</summary>
    TaskCell? GetTaskTarget(TokenType type);

    /// <summary>Judges the targets by what lies on the board, and shows the result.</summary>
    void UpdateCells();
}

using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>An entry of the order strip that wants tokens from the board.</summary>
public interface ITaskTokensCollectable
{
    List<TaskTargetData> Items { get; }

    /// <summary>
    /// Returns the card's cell to which a delivered token of that chain flies, and reserves it, so that the next token gets another one. Null when
    /// none is left.
    /// </summary>
    TaskCell? GetTaskTarget(TokenType type);

    /// <summary>Finds out which of the wanted tokens are on the board, and shows the result.</summary>
    void UpdateCells();
}

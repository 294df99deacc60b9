using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>An entry of the order strip that wants tokens from the board.</summary>
public interface ITaskTokensCollectable
{
    List<TaskTargetData> Items { get; }

    /// <summary>Promises a cell to a token of that chain: the next one gets another.</summary>
    TaskCell? GetTaskTarget(TokenType type);

    /// <summary>Judges its targets by what lies on the board.</summary>
    void UpdateCells();
}

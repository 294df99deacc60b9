/*
 * Init sets up the label through InitDebug, and TaskCompleted then refreshes it until Clear
 * unsubscribes, so a changed EnabledDebug reaches a card only at its next Init.
 */
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

// Shows testers from which slot an order has come.
public sealed partial class TaskListElement
{
    [Stored] private Text _debugText = null!;

    public static bool EnabledDebug { get; set; }

    public void InitDebug()
    {
        _debugText.Object.SetActive(EnabledDebug);
        // Removing first prevents a double subscription; removing an absent handler does nothing.
        DataManager.TaskCompleted -= UpdateDebugLabel;
        if (!EnabledDebug)
            return;
        DataManager.TaskCompleted += UpdateDebugLabel;
        UpdateDebugLabel(Data);
    }

    private void UpdateDebugLabel(TaskData _)
    {
        // Without a slot, the label keeps its previous text.
        if (DataManager.GetSlot(Data) is { } slot)
            _debugText.Value = $"{slot.Id}\n{slot.Configuration.Type}\nCharges Left: {slot.ChargesLeft}\n{Data.Id}";
    }
}

using static Lumora.Story.DialogueStep;

namespace Lumora.Story;

/// <summary>Walks through a chat's script, and leaves it to its owner to show the lines and answers.</summary>
/// <param name="runLine">Shows a line. The task ends when the line has been read.</param>
/// <param name="runOptions">Shows the answers, and gives the position of the chosen one.</param>
public sealed class DialogueRunner(
    Func<DialogueLine, CancellationToken, Task> runLine,
    Func<IReadOnlyList<DialogueLine>, CancellationToken, Task<int>> runOptions,
    Action<Command> runCommand)
{
    private CancellationTokenSource? _walk;

    public string CurrentNodeName { get; private set; } = "";

    /// <summary>
    /// Walks through a script from the given node, after stopping the last walk. The task completes when the script has run out. It is cancelled when
    /// the walk is stopped, even by the script's own command.
    /// </summary>
    public async Task Run(DialogueProject project, string node, CancellationToken token)
    {
        Stop();
        _walk = CancellationTokenSource.CreateLinkedTokenSource(token);
        var walk = _walk.Token;
        for (var next = node; next is not null; next = await Run(project.Nodes[next], walk))
            CurrentNodeName = next;
    }

    public void Stop()
    {
        using var walk = _walk;
        _walk = null;
        walk?.Cancel();
    }

    /// <summary>Runs the steps of one node or answer of a chat's script. Returns the name of the node to jump to, or null.</summary>
    private async Task<string?> Run(IReadOnlyList<DialogueStep> steps, CancellationToken walk)
    {
        foreach (var step in steps)
        {
            walk.ThrowIfCancellationRequested();
            switch (step)
            {
                case Say say:
                    await runLine(say.Line, walk);
                    break;
                case Command command:
                    runCommand(command);
                    break;
                case Jump jump:
                    return jump.Node;
                case Choice { Options: var options }:
                    var chosen = options[await runOptions([.. options.Select(static option => option.Line)], walk)];
                    if (await Run(chosen.Body, walk) is { } node)
                        return node;
                    break;
            }
        }
        walk.ThrowIfCancellationRequested();
        return null;
    }
}

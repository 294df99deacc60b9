using static Lumora.Story.DialogueStep;

namespace Lumora.Story;

/// <summary>Walks through a script and leaves the showing to its owner.</summary>
/// <param name="runLine">Done when the line has been read.</param>
/// <param name="runOptions">Gives the position of the chosen answer.</param>
public sealed class DialogueRunner(
    Func<DialogueLine, CancellationToken, Task> runLine,
    Func<IReadOnlyList<DialogueLine>, CancellationToken, Task<int>> runOptions,
    Action<Command> runCommand)
{
    private CancellationTokenSource? _walk;

    public string CurrentNodeName { get; private set; } = "";

    /// <summary>Stops the last walk. Done when the script has run out; cancelled when it was stopped, also by its own command.</summary>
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

    /// <summary>Gives the node to jump to.</summary>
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

/*
 * Turns the text of a script into a DialogueProject in one pass over a queue of rows. ReadNode
 * takes a title, the steps and the end mark, while ReadSteps and ReadChoice call each other, so
 * that indentation decides which steps belong to an answer. Names of target nodes are gathered on
 * the way and checked once the queue is empty, because a jump may point to a node further down.
 * Each broken rule ends the reading with a ContentException.
 */
using System.Text.RegularExpressions;
using static Lumora.Story.DialogueStep;

namespace Lumora.Story;

/// <summary>Reads a chat's script. Whatever would stop the script halfway is reported as a fault, with file and line.</summary>
public sealed partial class DialogueReader
{
    private const int MostAnswers = 3;
    private const string JumpCommand = "jump", AnswerMark = "->";

    private readonly record struct Row(int Number, int Indent, string Text);

    private readonly string _file;
    private readonly Queue<Row> _rows;
    private readonly Dictionary<string, IReadOnlyList<DialogueStep>> _nodes = [];
    private readonly List<(Row Row, string Node)> _mentions = [];

    private DialogueReader(string text, string file)
    {
        _file = file;
        // Rows are numbered before blank ones are dropped, so faults name the real line of the
        // file. The indent counts characters, so a tab weighs as much as one space. Text behind
        // "//" is lost, even inside a spoken line.
        _rows = new(text.Split('\n')
            .Select(static (line, index) => new Row(index + 1, line.Length - line.TrimStart().Length, line.Split("//")[0].Trim()))
            .Where(static row => row.Text != ""));
    }

    /// <exception cref="ContentException"/>
    public static DialogueProject Read(string text, string file) => new DialogueReader(text, file).ReadProject();

    private DialogueProject ReadProject()
    {
        while (_rows.TryDequeue(out var head))
            ReadNode(head);
        if (!_nodes.ContainsKey(DialogueProject.StartNode))
            throw new ContentException(_file, 1, $"There is no node {DialogueProject.StartNode}");
        foreach (var (row, node) in _mentions)
            if (!_nodes.ContainsKey(node))
                throw Fault(row, $"There is no node {node}");
        // Runs after the check above, since JumpsForEver looks nodes up without testing that they
        // exist. Starting from the mentioned nodes is enough, as each node of a circle is the
        // target of a jump.
        foreach (var (row, node) in _mentions)
            if (JumpsForEver(node))
                throw Fault(row, $"From {node} the script only jumps in a circle");
        return new(_nodes);
    }

    private void ReadNode(Row head)
    {
        if (Title().Match(head.Text) is not { Success: true, Groups: [_, { Value: var name }] } || !Takes("---"))
            throw Fault(head, "A node begins with \"title: Name\" and \"---\"");
        // Every indent is above -1, so the node's steps may start in any column.
        if (!_nodes.TryAdd(name, ReadSteps(deeperThan: -1)))
            throw Fault(head, $"There are two nodes {name}");
        if (!Takes("==="))
            throw Fault(head, $"The node {name} does not end with \"===\"");
    }

    private List<DialogueStep> ReadSteps(int deeperThan)
    {
        var steps = new List<DialogueStep>();
        // An end mark or a title stops the steps at any indent, so a node without "===" is
        // reported instead of swallowing the next one.
        while (_rows.TryPeek(out var row) && row.Indent > deeperThan && row.Text != "===" && !Title().IsMatch(row.Text))
            steps.Add(
                row.Text.StartsWith(AnswerMark, StringComparison.Ordinal) ? ReadChoice(row.Indent)
                : row.Text.StartsWith('<') ? ReadCommand(_rows.Dequeue())
                : new Say(ReadLine(_rows.Dequeue(), row.Text)));
        return steps;
    }

    private Choice ReadChoice(int indent)
    {
        var options = new List<Option>();
        // Answers at one indent form one set, and deeper rows become the body of the answer above.
        // With "->" at 0, a line at 4 and "->" at 0, there are two answers, the first with one
        // step.
        while (_rows.TryPeek(out var row) && row.Indent == indent && row.Text.StartsWith(AnswerMark, StringComparison.Ordinal))
        {
            if (options.Count == MostAnswers)
                throw Fault(row, $"The phone has room for {MostAnswers} answers");
            options.Add(new(ReadLine(_rows.Dequeue(), row.Text[AnswerMark.Length..].TrimStart()), ReadSteps(indent)));
        }
        return new(options);
    }

    private DialogueStep ReadCommand(Row row)
    {
        // A row that does not match gives empty groups, and the empty name is then refused below.
        var groups = CommandText().Match(row.Text).Groups;
        var (name, argument) = (groups[1].Value, groups[2].Value);
        if ((name, argument) is not ((DialogueProject.Complete or DialogueProject.Fail, "") or (DialogueProject.SetTime, _) or (DialogueProject.Checkpoint or JumpCommand, not "")))
            throw Fault(row, $"{row.Text} is no command");
        if (name is DialogueProject.Checkpoint or JumpCommand)
            _mentions.Add((row, argument));
        return name == JumpCommand ? new Jump(argument) : new Command(name, argument);
    }

    private DialogueLine ReadLine(Row row, string text)
    {
        if (LineText().Match(text) is not { Success: true, Groups: [_, var speaker, var words, var tags] })
            throw Fault(row, "A line is \"Speaker: text #tag #tag\"");
        // File and row number tell apart answers with the same words, which the runner needs to
        // remember the wrong ones.
        return new(words.Value, speaker.Success ? speaker.Value : null, [.. tags.Captures.Select(static tag => tag.Value)], $"{_file}:{row.Number}");
    }

    /// <summary>Whether the script jumps in a circle from this node, without a line in between, which would freeze the game.</summary>
    private bool JumpsForEver(string node)
    {
        // Follows the first step that is neither a checkpoint nor a time, as those two take no
        // time to play. For A to B to A, the second Add of A fails and the circle is found. An
        // empty node, or one that begins with a line, a choice or an ending, returns false.
        for (var seen = new HashSet<string>(); seen.Add(node);)
        {
            if (_nodes[node].FirstOrDefault(static step => step is not Command { Name: DialogueProject.Checkpoint or DialogueProject.SetTime }) is not Jump jump)
                return false;
            node = jump.Node;
        }
        return true;
    }

    /// <summary>
    /// Removes the row even when it differs, so a caller has to treat false as a fault and not read
    /// on.
    /// </summary>
    private bool Takes(string text) => _rows.TryDequeue(out var row) && row.Text == text;
    private ContentException Fault(Row row, string reason) => new(_file, row.Number, reason);

    [GeneratedRegex(@"^title:\s*(\w+)$")]
    private static partial Regex Title();

    [GeneratedRegex(@"^<<(\w+)\s*([^<>]*?)\s*>>$")]
    private static partial Regex CommandText();

    /// <summary>
    /// The speaker is optional: "10:30 is fine" has none, because no space follows the colon. The
    /// atomic group keeps a bare "Nola:" from being read as spoken words, so it is a fault.
    /// </summary>
    [GeneratedRegex(@"^(?>(?:(\w+):(?:\s+|$))?)([^#\s][^#]*?)(?:\s+#(\S+))*$")]
    private static partial Regex LineText();
}

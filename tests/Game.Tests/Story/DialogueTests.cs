/*
 * Checks the dialogue reader in two ways: small trial scripts must give the right steps or a fault
 * with its line number, and the shipped chats must be playable to a proper end. Read wraps a
 * one-line body into a script with the node Start. Walk follows a loaded script through its
 * choices and jumps and returns a Path for each way through, from which the test of the shipped
 * chats judges the endings.
 */
using Lumora.Localization;
using Lumora.Story;
using static Lumora.Story.DialogueStep;

namespace Lumora.Tests;

public class DialogueTests : GameTest
{
    private sealed record Path(string End, List<DialogueLine> Answers);

    [TestCase("Zudo: Hi|<<jump Nowhere>>|===", "(4): There is no node Nowhere")]
    [TestCase("<<Checkpoint Nowhere>>|===", "(3): There is no node Nowhere")]
    [TestCase("<<Complete>|===", "(3): <<Complete> is no command")]
    [TestCase("<<Compleat>>|===", "(3): <<Compleat>> is no command")]
    [TestCase("Zudo: #AD|===", "(3): A line is")]
    [TestCase("->|===", "(3): A line is")]
    [TestCase("-> A|-> B|-> C|-> D|===", "(6): The phone has room for 3")]
    [TestCase("<<SetTime 1:00:am>>|<<jump Start>>|===", "(4): From Start the script only jumps")]
    [TestCase("Zudo: Hi|title: Next|---|===", "(1): The node Start does not end")]
    [TestCase("===|title: Start|---|===", "(4): There are two nodes")]
    public void AFaultIsNamedWithItsLine(string body, string fault) =>
        Assert.That(Assert.Throws<ContentException>(() => Read(body))!.Message, Does.StartWith("Trial.dialogue" + fault));

    [Test]
    public void LinesHaveSpeakerTextTagsAndAnIdOfTheirOwn()
    {
        // The carriage return, the empty line and the // comment must leave no trace, and only the
        // first colon parts the speaker from the text.
        var steps = Read("Zudo: Note: at 9:05 #emotion:Happy #AD // English\r||-> Yes|-> Yes|    -> Really|===").Nodes["Start"];
        var (line, options) = (((Say)steps[0]).Line, ((Choice)steps[1]).Options);
        Assert.That((line.CharacterName, line.Text, string.Join(' ', line.Metadata!)), Is.EqualTo(("Zudo", "Note: at 9:05", "emotion:Happy AD")));
        Assert.That(options[0].Line.TextId, Is.Not.EqualTo(options[1].Line.TextId));
        // The indented answer belongs to the body of the second Yes, not to the outer choice.
        Assert.That(options.Select(static option => option.Body.Count), Is.EqualTo([0, 1]));
    }

    [Test]
    public void EveryShippedChatEndsOnEveryPathAndCanBeWonWithoutAVideo()
    {
        Run.Step();
        var remote = new AssetStore([new AssetFolder(System.IO.Path.Combine(TrialContent.WorkingCopy, "Remote"))]);
        var scripts = new[] { Resources.Store, remote }
            .SelectMany(static store => store.Names.Where(static name => name.EndsWith(".dialogue")).Select(name => (name, store.Load<DialogueProject>(name[..^".dialogue".Length])!))).ToArray();
        // Without a lower bound the loop below would pass on an empty list.
        Assert.That(scripts, Has.Length.AtLeast(9));
        foreach (var (name, script) in scripts)
        {
            // Walk builds its branches lazily, so spreading them into an array is what runs the
            // assertions inside it.
            Path[] paths = [.. Walk(script, [.. script.Nodes[DialogueProject.StartNode]], [])];
            Assert.That(script.Nodes[DialogueProject.StartNode][0], Has.Property(nameof(Command.Name)).EqualTo(DialogueProject.SetTime), name);
            // A path that runs dry ends as "nothing", which matches neither word and fails here.
            Assert.That(paths.Select(static path => path.End), Is.EqualTo(paths.Select(static path => path.Answers.Exists(static a => a.ContainsTag("badline")) ? "Fail" : "Complete")), name);
            Assert.That(paths.Any(static path => path.End == "Complete" && !path.Answers.Exists(static a => a.ContainsTag("AD"))), name);
        }
    }

    private static DialogueProject Read(string body) => DialogueReader.Read("title: Start\n---\n" + body.Replace('|', '\n'), "Trial.dialogue");

    private static IEnumerable<Path> Walk(DialogueProject script, DialogueStep[] steps, List<DialogueLine> answers)
    {
        switch (steps.FirstOrDefault())
        {
            case null:
                return [new("nothing", answers)];
            case Command { Name: DialogueProject.Complete or DialogueProject.Fail } end:
                return [new(end.Name, answers)];
            case Jump jump:
                // A jump drops the steps left in this node. The walk ends only if the jumps do not
                // run in a circle.
                return Walk(script, [.. script.Nodes[jump.Node]], answers);
            case Choice choice:
                // The option's body is played before the steps after the choice, and each branch
                // gets its own list of answers. Two options followed by three make six paths.
                return choice.Options.SelectMany(option => Walk(script, [.. option.Body, .. steps[1..]], [.. answers, option.Line]));
            case Command { Name: DialogueProject.Checkpoint } checkpoint:
                Assert.That(script.Nodes[checkpoint.Argument][0], Is.SameAs(checkpoint), "A second restart would remove too much");
                break;
            case Say { Line: var line }:
                Assert.That(line.Person() != Person.Unknown && TextLocalization.GetTranslations(line.Text) != line.Text, line.TextId);
                break;
        }
        // Commands without a case of their own, such as SetTime, are just stepped over.
        return Walk(script, steps[1..], answers);
    }
}

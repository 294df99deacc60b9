/*
 * Types into two fields of a loaded scene, to check that a greeting follows the first, that a mask
 * frames the second, and that both end up inactive.
 */
namespace Lumora.Scenes;

/// <summary>A field for a name of limited length, and one that is shown with a mask.</summary>
public sealed class TypingScene : TestScene
{
    protected override void Build()
    {
        Scene.Load("Trials/Toolkit/Typing");
        var (name, greeting) = (Field("Name"), Scene.FindAll<Text>().First(t => t.Name == "Greeting"));
        name.ValueChanged += value => greeting.Value = value.Length == 0 ? "" : $"Hello, {value}!";
    }

    public override async Task Play(Player player)
    {
        await player.Tap("Name");
        // Of these 17 characters the greeting shows 12, "Anastasia of".
        await player.Type("Anastasia of Vale");
        await player.See("Hello, Anastasia of!");
        await player.Tap("Nick");
        // The line break has to end the typing, as no further tap does.
        await player.Type("ann\n");
        await player.See("@ann");
        Expect(!Field("Name").IsActive && !Field("Nick").IsActive, "nobody types any more");
    }

    private static InputField Field(string name) => Scene.FindAll<InputField>().First(f => f.Name == name);
}

namespace Lumora.Story;

/// <summary>Reads the emotion and the tags of a line in a chat's script.</summary>
public static class LocalizedLineExtensions
{
    public static string Message(this DialogueLine line) => line.Text;

    public static Person Person(this DialogueLine line, Person person = Story.Person.Unknown) =>
        PersonManager.ParsePerson(line.CharacterName, person);

    /// <summary>
    /// The emotion with which the line is said. The first tag of the form "emotion:Name" decides, even when its name is no emotion.
    /// </summary>
    public static ChatEmotion Emotion(this DialogueLine line, ChatEmotion emotion = ChatEmotion.Normal)
    {
        foreach (var tag in line.Metadata ?? [])
            if (tag.Contains("emotion", StringComparison.Ordinal) && tag.Split(':') is [_, var name])
                return EnumUtils.Parse(name, emotion);
        return emotion;
    }

    /// <summary>Whether one of the line's tags contains the given text.</summary>
    public static bool ContainsTag(this DialogueLine line, string tag) =>
        line.Metadata?.Any(t => t.Contains(tag, StringComparison.Ordinal)) ?? false;
}

namespace Lumora.Story;

/// <summary>The emotion with which a line of a chat is said. The speaker's face shows it.</summary>
public enum ChatEmotion
{
    Anger = 0,
    Discontent = 1,
    Flirt = 2,
    Happy = 3,
    Normal = 4,
    Surprise = 5,
}

public static class ChatEmotionExtensions
{
    /// <summary>The name of the emotion's clip, which is the same in every person's figure.</summary>
    public static string AnimationName(this ChatEmotion emotion) => emotion switch
    {
        ChatEmotion.Anger => "anger",
        ChatEmotion.Discontent => "discontent",
        ChatEmotion.Flirt => "flirt",
        ChatEmotion.Happy => "happy",
        ChatEmotion.Normal => "standard",
        ChatEmotion.Surprise => "surprised",
        _ => "",
    };
}

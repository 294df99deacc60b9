namespace Lumora.Story;

/// <summary>The face that a line of a chat is said with.</summary>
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
    /// <summary>The clip of every person's figure.</summary>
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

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

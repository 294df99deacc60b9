namespace Lumora.Story;

/// <summary>An answer that the player can choose in a chat.</summary>
/// <param name="text">The text's key, or the words themselves.</param>
/// <param name="isAd">Whether the answer is paid with a video.</param>
public sealed class ChatAnswerData(string text, ChatEmotion emotion = ChatEmotion.Normal, bool isAd = false, bool isWrongLine = false)
{
    /// <summary>Raised when the player has chosen the answer and the panel has gone.</summary>
    public event Action? Select;

    public string Text => text;
    public ChatEmotion Emotion => emotion;
    public bool IsAd => isAd;
    public bool IsWrongLine => isWrongLine;

    public void SelectData() => Select.Raise();
}

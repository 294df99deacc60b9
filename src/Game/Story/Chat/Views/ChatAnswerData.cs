namespace Lumora.Story;

/// <summary>An answer on offer.</summary>
/// <param name="text">A key, or the words themselves.</param>
/// <param name="isAd">Paid with a video.</param>
public sealed class ChatAnswerData(string text, ChatEmotion emotion = ChatEmotion.Normal, bool isAd = false, bool isWrongLine = false)
{
    /// <summary>Chosen, and the panel has gone.</summary>
    public event Action? Select;

    public string Text => text;
    public ChatEmotion Emotion => emotion;
    public bool IsAd => isAd;
    public bool IsWrongLine => isWrongLine;

    public void SelectData() => Select.Raise();
}

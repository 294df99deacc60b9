using Lumora.Story;

namespace Lumora.Tutorials;

public sealed class MentorMessageBox : MessageBox<MentorMessageBox.MessageParams>, IComingView
{
    public sealed class MessageParams : ViewParam
    {
        public Person Person { get; init; }
        public ChatEmotion Emotion { get; init; } = ChatEmotion.Normal;
        public string Text { get; init; } = "";
        public bool CloseOnClick { get; init; }
    }
}

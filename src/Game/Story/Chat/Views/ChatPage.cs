using Lumora.Localization;

namespace Lumora.Story;

/// <summary>Nola's phone during a chat. The page knows nothing of scripts, and the player cannot leave it.</summary>
public sealed class ChatPage : Page<ChatPage.ChatPageData>
{
    public sealed class ChatPageData : ViewParam
    {
        public Person Person { get; init; }
        public int StartingHour { get; init; }
        public int StartingMinute { get; init; }
        public bool IsAm { get; init; }
    }

    private const float SecondsPerCharacter = 0.1f, ShortestRead = 2, LongestRead = 5;

    [Stored] private ChatListView _chatView = null!;
    [Stored] private ChatAnswersPanel _answersPanel = null!;
    /// <summary>
    /// The area in which a tap shows the next message at once. It is on the layer of the input blocker, because no tap would get past that otherwise.
    /// </summary>
    [Stored] private BaseUiButton _tapArea = null!;

    private Person _person;
    private int _hour, _minute;
    private bool _isAm;
    private int _messagesFromCheckPoint;

    public event Action? AnswersShowed;

    public ChatListView ChatView => _chatView;
    public ChatAnswersPanel AnswersPanel => _answersPanel;
    public BaseButton TapArea => _tapArea;

    /// <summary>Shows a person's message. The task ends when the message has been read.</summary>
    /// <param name="text">The text's key, or the words themselves.</param>
    public Task ShowMessage(Person person, string text, ChatEmotion emotion, CancellationToken token) => ShowMessage<ChatListItem>(person, text, emotion, token);
    public Task ShowMessage(string text, ChatEmotion emotion, CancellationToken token) => ShowMessage(_person, text, emotion, token);
    public Task ShowNolaMessage(string text, ChatEmotion emotion, CancellationToken token) => ShowMessage<NolaChatListItem>(Person.Nola, text, emotion, token);

    /// <summary>Shows the answers. The task ends when they can be chosen.</summary>
    public async Task ShowAnswers(IReadOnlyList<ChatAnswerData> answers)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        await Task.WhenAll(_answersPanel.DoShow(answers), _chatView.MakeRoom(answers.Count));
        if (_answersPanel.IsShowed)
            AnswersShowed.Raise();
    }

    public void SetChatPerson(Person person) => _person = person;
    public void SetTime(int hour, int minute, bool isAm) => (_hour, _minute, _isAm) = (hour, minute, isAm);

    /// <summary>Sets the phone's clock one minute on. Noon and midnight read 00:00.</summary>
    public void TickTime()
    {
        if (++_minute >= 60)
            (_hour, _minute) = (_hour + 1, 0);
        if (_hour >= 12)
            (_hour, _isAm) = (0, !_isAm);
    }

    public void Restart()
    {
        _messagesFromCheckPoint = 0;
        _chatView.Clear();
        _answersPanel.Hide();
    }

    public void ResetCheckPointCounter() => _messagesFromCheckPoint = 0;

    /// <summary>
    /// Removes the messages since the chat's last checkpoint, to which the script then returns. Only there does the count of messages begin anew.
    /// </summary>
    public void RemoveLastMessages() => RemoveLastMessages(_messagesFromCheckPoint);

    public void RemoveLastMessages(int count)
    {
        for (; count > 0 && _chatView.Count > 0; count--)
            _chatView.Remove(_chatView.Count - 1);
        if (_chatView.Count > 1)
            _chatView.Show(_chatView.Count - 1, ListView.AnchorPosition.StartListArea);
        _answersPanel.Hide();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _answersPanel.Hide();
        _tapArea.Hide();
        SetChatPerson(ViewParam.Person);
        SetTime(ViewParam.StartingHour, ViewParam.StartingMinute, ViewParam.IsAm);
    }

    protected override Task DoShow(View? previousView) => Task.WhenAll(base.DoShow(previousView), MainTopBar.Instance?.DoShow() ?? Task.CompletedTask);

    protected override void OnCloseComplete()
    {
        Restart();
        base.OnCloseComplete();
    }

    private async Task ShowMessage<T>(Person person, string text, ChatEmotion emotion, CancellationToken token) where T : ChatListItem
    {
        token.ThrowIfCancellationRequested();
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var shown = TextLocalization.GetTranslations(text);
        var bubble = Recycler.Get<T>()!;
        bubble.SetTime(_hour, _minute, _isAm);
        bubble.SetPerson(person);
        bubble.SetText(shown, emotion);
        _messagesFromCheckPoint++;
        _chatView.SmoothAdd(bubble, fromLeft: bubble is NolaChatListItem).Forget();
        await AwaitClickOrTimer(shown.Length, token);
        TickTime();
    }

    private async Task AwaitClickOrTimer(int textLength, CancellationToken token)
    {
        using var reading = CancellationTokenSource.CreateLinkedTokenSource(token, Alive);
        var end = Clock.Time + Math.Clamp(textLength * SecondsPerCharacter, ShortestRead, LongestRead);
        var isClicked = false;
        _tapArea.Show();
        _tapArea.Click += OnClick;
        try
        {
            await Wait.Until(() => isClicked || Clock.Time >= end, reading.Token);
        }
        finally
        {
            _tapArea.Click -= OnClick;
            _tapArea.Hide();
        }

        void OnClick() => isClicked = true;
    }
}

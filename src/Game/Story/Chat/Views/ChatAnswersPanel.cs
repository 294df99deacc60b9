namespace Lumora.Story;

/// <summary>The panel with up to three answers, which comes up from the phone's lower edge.</summary>
public sealed class ChatAnswersPanel : Element
{
    /// <summary>By how much each answer makes the panel higher, in units.</summary>
    public const float Step = 2.2f;
    private const int Rows = 3;

    [Stored] private Transform _container = null!;
    /// <summary>The parent of the answers and of the panel's background. It stands lower when there are fewer than three answers.</summary>
    [Stored] private Transform _sheet = null!;
    [Stored] private BaseUiAnimation _answersAnimation = null!;

    private readonly List<ChatAnswerView> _items = [];
    /// <summary>
    /// Counts how often the answers were taken away. An animation of the panel that finds another number at its end changes nothing.
    /// </summary>
    private int _set;

    public IReadOnlyList<ChatAnswerView> Items => _items;
    public bool IsShowed { get; private set; }
    public bool IsLocked { get; private set; }

    public async Task DoShow(IReadOnlyList<ChatAnswerData> answers)
    {
        Init(answers);
        if (!await Move(static animation => animation.DoShow(0)))
            return;
        UnlockInput();
        IsShowed = true;
    }

    /// <summary>Hides the panel. Returns false when the answers were taken away meanwhile.</summary>
    public async Task<bool> DoHide()
    {
        IsShowed = false;
        if (!await Move(static animation => animation.DoHide(0)))
            return false;
        ReleaseItems();
        return true;
    }

    public void Hide()
    {
        ReleaseItems();
        _answersAnimation.Hide();
    }

    public void ReleaseItems()
    {
        _set++;
        ChatAnswerView[] views = [.. _items];
        _items.Clear();
        IsShowed = IsLocked = false;
        foreach (var view in views)
        {
            view.Select -= OnSelect;
            ChatPool.Release(view);
        }
    }

    public void LockInput()
    {
        IsLocked = true;
        _items.ForEach(static view => view.LockInput());
    }

    public void UnlockInput()
    {
        IsLocked = false;
        _items.ForEach(static view => view.UnlockInput());
    }

    private void Init(IReadOnlyList<ChatAnswerData> answers)
    {
        ReleaseItems();
        foreach (var answer in answers)
        {
            var view = ChatPool.Get<ChatAnswerView>(answer.IsAd ? "ChatAnswerView AD Variant" : "ChatAnswerView")!;
            view.Object.SetParent(_container.Object, keepWorld: false);
            view.LocalPosition = new(0, Step - Step * _items.Count, 0);
            view.Select += OnSelect;
            view.Init(answer);
            view.Animation.Hide();
            _items.Add(view);
        }
        _sheet.SetLocalPositionY(Step * (_items.Count - Rows));
    }

    private async Task<bool> Move(Func<BaseUiAnimation, Task> play)
    {
        var set = _set;
        await Task.WhenAll([play(_answersAnimation), .. _items.Select(view => play(view.Animation))]);
        return set == _set;
    }

    private void OnSelect(ChatAnswerData answer) => Choose(answer).Forget();

    private async Task Choose(ChatAnswerData answer)
    {
        if (IsLocked)
            return;
        LockInput();
        if (await DoHide())
            answer.SelectData();
    }
}

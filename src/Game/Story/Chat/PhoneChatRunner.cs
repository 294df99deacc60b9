using System.Globalization;
using Lumora.Data;
using Lumora.House;
using Lumora.Online;

namespace Lumora.Story;

/// <summary>Plays a script on the <see cref="ChatPage"/>. After its end it stays the current runner, so that it can be restarted.</summary>
public sealed class PhoneChatRunner : Component
{
    private const string VideoTag = "AD", WrongTag = "badline";

    private static PhoneChatRunner? _instance;

    private readonly HashSet<string> _badLines = [];
    private DialogueProject _project = null!;
    private ChatPage _chatPage = null!;
    private string _checkpointTag = "";
    private bool _hideBadLines, _isSkipAllowed, _showsSkipPanel;

    /// <summary>Raised when a chat starts, and again after each restart.</summary>
    public static event Action? StaticStart;
    public static event Action? StaticFail, StaticRestart, StaticComplete;
    /// <summary>Raised when the player has skipped a chat, with the seconds for which skipping had been offered.</summary>
    public static event Action<float>? SkipClicked;

    /// <summary>Raised when the chat was won or skipped.</summary>
    public event Action? Complete;
    public event Action? Fail;
    /// <summary>
    /// Raised when the player has chosen an answer, with the node, the answer's position among all that the script has there, and whether a video
    /// paid for it.
    /// </summary>
    public event Action<string, int, bool>? Selected;

    private DialogueRunner Dialogue => field ??= new(RunLine, RunOptions, RunCommand);

    /// <summary>Releases the current runner and takes a new one from the pool.</summary>
    public static PhoneChatRunner GetInstance()
    {
        ReleaseRunner();
        return _instance = ChatPool.Get<PhoneChatRunner>(nameof(PhoneChatRunner))!;
    }

    public static void Run(DialogueProject project) => GetInstance().RunProject(project).Forget();

    public static void ReleaseRunner()
    {
        if (_instance == null)
            return;
        var runner = _instance;
        _instance = null;
        (runner.Complete, runner.Fail, runner.Selected) = (null, null, null);
        runner.Stop();
        ChatPool.Release(runner);
    }

    public async Task RunProject(DialogueProject project)
    {
        var use = Alive;
        HouseManager.Unload();
        (_project, _checkpointTag) = (project, "");
        _badLines.Clear();
        _hideBadLines = FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.HideBadLineInDialogues);
        _isSkipAllowed = FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.EpisodesRewind);
        await Page.OpenAsync<ChatPage>(new ChatPage.ChatPageData()).WaitAsync(use);
        _chatPage = BasePage.GetPage<ChatPage>()!;
        _chatPage.AnswersPanel.Hide();
        // A page that was already open has lifted no curtain.
        await Fade.Hide(0.5f).WaitAsync(use);
        await Play(DialogueProject.StartNode);
    }

    public void PreRestart()
    {
        Stop();
        StaticRestart.Raise();
        _chatPage.Restart();
    }

    /// <summary>Plays the script from its beginning. Wrong answers that were given stay hidden.</summary>
    public void Restart()
    {
        _checkpointTag = "";
        RestartCheckPoint();
    }

    public void PreRestartCheckPoint()
    {
        if (_checkpointTag == "")
        {
            PreRestart();
            return;
        }
        Stop();
        StaticRestart.Raise();
        _chatPage.RemoveLastMessages();
    }

    public void RestartCheckPoint()
    {
        MainTopBar.Instance?.ToggleSettings(false);
        Play(_checkpointTag == "" ? DialogueProject.StartNode : _checkpointTag).Forget();
    }

    public void ShowSkipPanel()
    {
        if (!_isSkipAllowed || _showsSkipPanel)
            return;
        _showsSkipPanel = true;
        SkipPanel.Show(OnSkipped, _chatPage.Object, _chatPage.TapArea);
    }

    public void HideSkipPanel()
    {
        if (_showsSkipPanel)
            SkipPanel.Hide();
        _showsSkipPanel = false;
    }

    private async Task Play(string node)
    {
        var use = Alive;
        ShowSkipPanel();
        StaticStart.Raise();
        await Dialogue.Run(_project, node, use);
        // The player cannot leave a chat, so a script without an end counts as completed.
        Log.Error($"[PhoneChatRunner] {_project.Name} ends in {Dialogue.CurrentNodeName} without \"Complete\" or \"Fail\"");
        OnComplete();
    }

    private void Stop()
    {
        Dialogue.Stop();
        HideSkipPanel();
    }

    private Task RunLine(DialogueLine line, CancellationToken walk) => line.Person() == Person.Nola
        ? _chatPage.ShowNolaMessage(line.Message(), line.Emotion(), walk)
        : _chatPage.ShowMessage(line.Person(), line.Message(), line.Emotion(), walk);

    private async Task<int> RunOptions(IReadOnlyList<DialogueLine> options, CancellationToken walk)
    {
        var allTried = options.All(line => _badLines.Contains(line.TextId));
        var choice = new TaskCompletionSource<(int Index, ChatAnswerData Answer)>();
        var answers = new List<ChatAnswerData>();
        foreach (var (i, line) in options.Index().Where(option => allTried || !_badLines.Contains(option.Item.TextId)))
        {
            var isAd = line.ContainsTag(VideoTag) && RewardAdsPlacement.epic_chat_choise_click.IsAvailable();
            var offered = new ChatAnswerData(line.Message(), line.Emotion(), isAd, line.ContainsTag(WrongTag));
            offered.Select += () => choice.TrySetResult((i, offered));
            answers.Add(offered);
        }
        _chatPage.ShowAnswers(answers).Forget();

        var (index, answer) = await choice.Task.WaitAsync(walk);
        if (_hideBadLines && answer.IsWrongLine)
            _badLines.Add(options[index].TextId);
        var node = Dialogue.CurrentNodeName;
        Selected.RaiseEach(handler => handler(node, index, answer.IsAd));
        await _chatPage.ShowNolaMessage(answer.Text, answer.Emotion, walk);
        return index;
    }

    private void RunCommand(DialogueStep.Command command)
    {
        switch (command.Name)
        {
            case DialogueProject.Complete:
                OnComplete();
                break;
            case DialogueProject.Fail:
                OnFail();
                break;
            case DialogueProject.Checkpoint:
                _checkpointTag = command.Argument;
                _chatPage.ResetCheckPointCounter();
                break;
            case DialogueProject.SetTime:
                OnSetTime(command.Argument);
                break;
        }
    }

    private void OnComplete()
    {
        Stop();
        Complete.Raise();
        StaticComplete.Raise();
    }

    private void OnFail()
    {
        Stop();
        Fail.Raise();
        StaticFail.Raise();
    }

    private void OnSetTime(string time)
    {
        if (time.Split(':') is [var h, var m, var half] && int.TryParse(h, CultureInfo.InvariantCulture, out var hour) && int.TryParse(m, CultureInfo.InvariantCulture, out var minute))
            _chatPage.SetTime(hour, minute, isAm: half == "am");
        else
            Log.Error($"Wrong time format [{time}]");
    }

    private void OnSkipped()
    {
        var (shown, use) = (SkipPanel.ShowingTime, Alive);
        // The answers stay in sight until the curtain has come.
        _chatPage.AnswersPanel.LockInput();
        OnComplete();
        // The next stage may be a chat that has already taken this very runner.
        if (!use.IsCancellationRequested)
            ReleaseRunner();
        SkipClicked.Raise(shown);
    }
}

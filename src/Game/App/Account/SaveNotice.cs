using Lumora.Localization;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>Tells the player about a problem with their saved game: what is wrong, which part or place it concerns, and what helps. It also opens
/// over the loading page, before anything else can be asked.</summary>
public sealed class SaveNotice : DimmingBox<SaveNotice.Content>, IAskedInLessons
{
    public enum Mood { Shut, Torn, Mended, Cloud }

    public sealed class Content : ViewParam
    {
        public string Title { get; init; } = "";
        public string Message { get; init; } = "";
        public string Details { get; init; } = "";
        public string Advice { get; init; } = "";
        public string Button { get; init; } = Texts.Common.OK;
        /// <summary>The label of the second button. If it is null, there is only one button.</summary>
        public string? OtherButton { get; init; }
        public Mood Mood { get; init; }

        /// <summary>Whether the player chose the second button. Each notice has its own answer, because the next notice can open before the caller of
        /// this one reads it.</summary>
        internal bool IsOtherChosen { get; set; }
    }

    private const float ButtonPlace = 3.15f;
    /// <summary>The height at which the advice stands below the details.</summary>
    private const float AdvicePlace = -3.55f;
    /// <summary>The height at which the advice stands when the notice has no details.</summary>
    private const float LonelyAdvicePlace = -2;

    [Stored] private Text _title = null!, _message = null!, _details = null!, _advice = null!, _buttonLabel = null!, _otherLabel = null!;
    [Stored] private BaseButton _button = null!, _otherButton = null!;
    [Stored] private Image _picture = null!;
    [Stored] private Sprite _shut = null!, _torn = null!, _mended = null!, _cloud = null!;

    public BaseButton Button => _button;

    /// <summary>Shows the notice, and returns whether the player chose the second button.</summary>
    public static async Task<bool> Ask(Content content)
    {
        LessonQuestions.MakeRoom();
        await MessageBoxAsyncManager.OpenAndWaitClose<SaveNotice>(content);
        return content.IsOtherChosen;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _button.Click += () => Answer(isOther: false);
        _otherButton.Click += () => Answer(isOther: true);
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        (_title.Value, _message.Value, _details.Value, _advice.Value) = (ViewParam.Title, ViewParam.Message, ViewParam.Details, ViewParam.Advice);
        (_buttonLabel.Value, _otherLabel.Value) = (ViewParam.Button, ViewParam.OtherButton ?? "");
        _advice.Transform.LocalPosition = _advice.Transform.LocalPosition with { Y = ViewParam.Details == "" ? LonelyAdvicePlace : AdvicePlace };
        var hasChoice = ViewParam.OtherButton is not null;
        _otherButton.Object.SetActive(hasChoice);
        _button.Transform.LocalPosition = _button.Transform.LocalPosition with { X = hasChoice ? ButtonPlace : 0 };
        _picture.Sprite = ViewParam.Mood switch { Mood.Mended => _mended, Mood.Torn => _torn, Mood.Cloud => _cloud, _ => _shut };
    }

    private void Answer(bool isOther)
    {
        if (ViewState != ViewState.Opened)
            return;
        ViewParam.IsOtherChosen = isOther;
        Close();
    }
}

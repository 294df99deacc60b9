/*
 * Shows one answer and passes a click on to the panel through Select, after a video if the answer
 * costs one. Views are pooled, so Init has to set up whatever the last use left behind.
 */
using Lumora.Localization;
using Lumora.Online;

namespace Lumora.Story;

/// <summary>The button of one answer in a chat.</summary>
public sealed class ChatAnswerView : Element
{
    private const RewardAdsPlacement Placement = RewardAdsPlacement.epic_chat_choise_click;

    [Stored] private NiceUiButton _button = null!;
    [Stored] private Text _label = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    public event Action<ChatAnswerData>? Select;

    public ChatAnswerData Data { get; private set; } = null!;
    public BaseUiAnimation Animation => _animation;

    public void Init(ChatAnswerData data)
    {
        Data = data;
        _label.Value = TextLocalization.GetTranslations(data.Text);
        // The panel locks its views when an answer is chosen, so a reused button would stay dead
        // without this.
        UnlockInput();
        if (data.IsAd)
            Analytics.TrackRewardedOffer(Placement);
    }

    public void LockInput() => _button.BoxCollider!.Enabled = false;
    public void UnlockInput() => _button.BoxCollider!.Enabled = true;

    protected override void OnWake() => _button.Click += () => OnClick().Forget();

    private async Task OnClick()
    {
        // Without a reward nothing is raised, and the answers stay open. The wait ends with this
        // use of the view, before Data can belong to another answer.
        if (!Data.IsAd || await AdsManager.ShowRewardWithMessage(Placement, _button.Transform).WaitAsync(Alive))
            Select.Raise(Data);
    }
}

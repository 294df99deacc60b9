using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>What all boxes are told in which somebody introduces things of the board.</summary>
public class TokenSceneParam : ViewParam
{
    public Person Person { get; init; }
    public ChatEmotion Emotion { get; init; } = ChatEmotion.Normal;
    /// <summary>Of the speech, in the world.</summary>
    public Vector3 Position { get; init; }
    /// <summary>A tap anywhere closes it.</summary>
    public bool CloseOnClick { get; init; }
    public bool ShowBlur { get; init; }
    public TokenType TokenType { get; init; }
}

/// <summary>Somebody speaks beside a few things of the board. They are pictures: nothing here changes the board.</summary>
public abstract class TokenSceneBox<T> : MessageBox<T> where T : TokenSceneParam, new()
{
    /// <summary>Of the speech.</summary>
    [Stored] private SpeechLook _look = null!;

    protected override bool BlurPopup => ViewParam.ShowBlur;
    protected abstract BasePersonMessageView Speaker { get; }
    protected abstract Task Speak();

    /// <summary>Lets a tap close the box, where its opener wants that.</summary>
    protected void AllowTap(bool isAllowed)
    {
        var canClose = isAllowed && ViewParam.CloseOnClick;
        if (BackCollider != null)
            BackCollider.Object.SetActive(canClose);
        _look.ShowGoOn(canClose);
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        Speaker.Hide();
        _look.SetPerson(ViewParam.Person);
        AllowTap(true);
    }

    protected override Task DoShow()
    {
        Speaker.Transform.Position = new(ViewParam.Position.AsVector2(), Speaker.Transform.Position.Z);
        return Task.WhenAll(Speak(), base.DoShow());
    }

    protected override Task DoHide() => Task.WhenAll(base.DoHide(), Speaker.DoHide());
}

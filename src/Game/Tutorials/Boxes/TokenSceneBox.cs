using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>What a <see cref="TokenSceneBox{T}"/> is told when it opens.</summary>
public class TokenSceneParam : ViewParam
{
    public Person Person { get; init; }
    public ChatEmotion Emotion { get; init; } = ChatEmotion.Normal;
    /// <summary>Where the speech stands, in units of the world.</summary>
    public Vector3 Position { get; init; }
    /// <summary>Whether a tap anywhere closes the box.</summary>
    public bool CloseOnClick { get; init; }
    public bool ShowBlur { get; init; }
    public TokenType TokenType { get; init; }
}

/// <summary>A box in which somebody speaks beside pictures of a few tokens. The board itself is not changed.</summary>
public abstract class TokenSceneBox<T> : MessageBox<T> where T : TokenSceneParam, new()
{
    /// <summary>How the speech bubble looks for the person who speaks.</summary>
    [Stored] private SpeechLook _look = null!;

    protected override bool BlurPopup => ViewParam.ShowBlur;
    protected abstract BasePersonMessageView Speaker { get; }
    protected abstract Task Speak();

    /// <summary>Lets a tap close the box, or forbids it. Without <see cref="TokenSceneParam.CloseOnClick"/> no tap ever closes it.</summary>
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

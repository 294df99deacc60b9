namespace Lumora;

/// <summary>A column of buttons on the main page. Each comes and goes with what it stands for.</summary>
public abstract class HomePanel : Element
{
    /// <summary>Seconds between two looks at what runs.</summary>
    private const double Pause = 0.25;

    [Stored] private VerticalLayout _layout = null!;

    private CancellationTokenSource _filling = new();

    public IReadOnlyList<Element> Buttons => _layout.Elements;
    protected VerticalLayout Layout => _layout;

    public virtual void Initialization()
    {
        DeInitialization();
        _filling = new();
    }

    /// <summary>Also takes back what is still on its way.</summary>
    public virtual void DeInitialization() => _filling.Cancel();

    /// <summary>Appends the button when it is ready, and once only. The recycler knows it by the name of its class.</summary>
    /// <param name="isOn">Whether it shall stand there now.</param>
    /// <param name="bind">Also fetches what the button shows.</param>
    public void Add<T>(Func<bool> isOn, Func<T, Task> bind) where T : ListElement, IHomeButton => Follow(isOn, bind).Forget();

    public void Add<T>(Func<bool> isOn, Action<T> bind) where T : ListElement, IHomeButton => Add<T>(isOn, button =>
    {
        bind(button);
        return Task.CompletedTask;
    });

    protected override void OnDestroy() => DeInitialization();

    private async Task Follow<T>(Func<bool> isOn, Func<T, Task> bind) where T : ListElement, IHomeButton
    {
        var whileShown = _filling.Token;
        while (true)
        {
            while (!isOn())
                await Wait.Seconds(Pause, whileShown);
            if (await AddressableRecycler.Get<T>(typeof(T).Name) is not { } button)
                return;
            try
            {
                await bind(button);
                whileShown.ThrowIfCancellationRequested();
                if (!isOn())
                    continue;
                _layout.Add(button);
                button.Hide();
                button.DoShow().Forget();
                while (isOn())
                    await Wait.Seconds(Pause, whileShown);
                await button.DoHide().WaitAsync(whileShown);
            }
            finally
            {
                if (button != null)
                    _layout.Remove(button, release: true);
            }
        }
    }
}

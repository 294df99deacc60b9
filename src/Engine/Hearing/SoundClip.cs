namespace Engine;

/// <summary>A sound made from a recipe, rendered once when first needed.</summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>Whoever comes first reads it: the thread that prepares it, or the frame that plays it.</summary>
    private readonly Lazy<SoundRecipe> _reading;
    private SoundRecipe? _recipe;
    private Recording? _recording;
    private float _length;

    internal SoundClip(string text)
    {
        var shipped = Resources.Store;
        _reading = new(() =>
        {
            var recipe = SoundRecipe.Read(text, shipped);
            _ = recipe.Notes;
            return recipe;
        });
    }

    /// <summary>From what a sound file would hold.</summary>
    public static SoundClip FromRecipe(string name, string recipe) => new(recipe) { Name = name };

    internal static SoundClip Read(AssetFile file) => new(file.Text);

    /// <summary>In seconds. Known before anything is rendered.</summary>
    public float Length
    {
        get
        {
            ReadRecipe();
            return _length;
        }
    }

    /// <summary>In seconds: where it last stopped as music, and goes on the next time.</summary>
    public float StoppedAt { get; set; }

    internal Recording Recording => RecordingFrom(0);
    internal Recording? Rendered => _recording;

    /// <summary>Begins to render it on another thread, so that its first use sounds at once.</summary>
    public void Prepare()
    {
        if (Game.Current.Part<Mixer>().HasSpeakers)
            ReadAndRender().Forget();
    }

    /// <summary>Gives back the memory of its samples. Who plays it now plays on; the next use renders it again.</summary>
    public void Free()
    {
        _recording?.LetGo();
        _recording = null;
    }

    /// <summary>The place, in seconds, is what is rendered first if nothing has been yet.</summary>
    internal Recording RecordingFrom(double place) => _recording ??= new(ReadRecipe(), place);

    protected override void Release() => Free();

    // Reading a piece of music takes most of a frame. A fault is met again here, and logged.
    private async Task ReadAndRender()
    {
        if (!_reading.IsValueCreated)
            await ((Task)Task.Run(() => _reading.Value)).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        if (IsDestroyed)
            return;
        _ = RecordingFrom(StoppedAt);
        // Music that is never heard is forgotten like any other.
        Game.Current.Part<Mixer>().NotePlayed(this);
    }

    private SoundRecipe ReadRecipe()
    {
        if (_recipe is not null)
            return _recipe;
        try
        {
            _recipe = _reading.Value;
            _length = (float)_recipe.Length;
        }
        catch (Exception e)
        {
            Log.Error($"The sound {Name} cannot be read and stays silent: {e.Message}", this);
            _recipe = new();
        }
        return _recipe;
    }
}

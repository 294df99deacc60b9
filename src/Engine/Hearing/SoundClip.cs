namespace Engine;

/// <summary>A sound made from a recipe. It is rendered once, when first needed.</summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>Reads the recipe for whoever comes first: the thread that prepares the sound, or the frame that plays it.</summary>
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

    /// <summary>Makes a sound from a text such as a sound file holds.</summary>
    public static SoundClip FromRecipe(string name, string recipe) => new(recipe) { Name = name };

    internal static SoundClip Read(AssetFile file) => new(file.Text);

    /// <summary>The length in seconds. It is known before anything is rendered.</summary>
    public float Length
    {
        get
        {
            ReadRecipe();
            return _length;
        }
    }

    /// <summary>The place in seconds at which the clip last stopped as music. It goes on from there the next time.</summary>
    public float StoppedAt { get; set; }

    internal Recording Recording => RecordingFrom(0);
    internal Recording? Rendered => _recording;

    /// <summary>Begins to render the sound on another thread, so that its first use is heard at once.</summary>
    public void Prepare()
    {
        if (Game.Current.Part<Mixer>().HasSpeakers)
            ReadAndRender().Forget();
    }

    /// <summary>Gives back the memory of the samples. A source that plays the sound plays on, and the next use renders it again.</summary>
    public void Free()
    {
        _recording?.LetGo();
        _recording = null;
    }

    /// <summary>The rendered sound. If nothing has been rendered yet, that begins at the given place, in seconds.</summary>
    internal Recording RecordingFrom(double place) => _recording ??= new(ReadRecipe(), place);

    protected override void Release() => Free();

    // Reading a piece of music takes most of a frame, so another thread does it. A fault is met again in ReadRecipe, and logged.
    private async Task ReadAndRender()
    {
        if (!_reading.IsValueCreated)
            await ((Task)Task.Run(() => _reading.Value)).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        if (IsDestroyed)
            return;
        _ = RecordingFrom(StoppedAt);
        // Music that is prepared and never heard has to be forgotten like any other.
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

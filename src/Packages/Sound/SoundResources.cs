using Engine;

namespace Velmoran;

/// <summary>All sounds of the game by their ids.</summary>
public sealed class SoundResources : SettingsAsset
{
    private static SoundResources? _instance;

    public List<SoundGroup> Groups = [];
    public List<SoundClip> SoundsList = [];

    private readonly Dictionary<int, SoundClip> _soundByName = [];

    public static SoundResources Instance => _instance != null ? _instance : _instance = Load();

    /// <summary>Loads the sounds. Called once, right after the first scene.</summary>
    public static void AutoInit() => _ = Instance;

    /// <summary>Returns a sound, or null when its file is missing. Throws for an id that is not listed.</summary>
    public static Engine.SoundClip? Get(int soundId) =>
        Instance._soundByName.TryGetValue(soundId, out var sound) ? sound.Clip : throw new KeyNotFoundException($"There is no sound {soundId}");

    protected override void OnRead()
    {
        _soundByName.Clear();
        SoundsList.RemoveAll(static sound => sound is null);
        foreach (var sound in SoundsList)
            if (!_soundByName.TryAdd(sound.Id, sound))
                Log.Error($"[Sounds] Звук {(sound.Clip == null ? "" : sound.Clip.Name)}уже присутствует.", this);
    }

    private static SoundResources Load()
    {
        if (Resources.Load<SoundResources>("Sounds") is { } stored)
            return stored;
        Log.Info("Created new Sounds");
        return new();
    }

    public sealed class SoundGroup
    {
        public string Name = "";
    }

    public sealed class SoundClip
    {
        public SoundGroup Group = new();
        public Engine.SoundClip? Clip;
        public int Id;
    }
}

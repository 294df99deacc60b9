using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>The content of a sound file. A recipe without a tempo counts in seconds.</summary>
internal sealed class SoundRecipe
{
    private static readonly JsonSerializer Reader = JsonSerializer.Create(new() { MissingMemberHandling = MissingMemberHandling.Error });
    private static readonly JsonMergeSettings Replacing = new() { MergeArrayHandling = MergeArrayHandling.Replace };

    private IReadOnlyList<Note>? _notes;

    /// <summary>The number of beats in a minute.</summary>
    public float Tempo = 60;
    public float Volume = 1;
    /// <summary>The semitones by which the whole sound is raised.</summary>
    public float Up;
    /// <summary>The frequency above which hardly anything is heard, for sound that comes through a wall. 0 is without a wall.</summary>
    public float Wall;
    /// <summary>
    /// Whether music becomes quieter while the sound is heard, as for a voice or a jingle. This holds also where another recipe takes it over.
    /// </summary>
    public bool Leads;
    public bool Loop;
    /// <summary>The number of beats in a bar.</summary>
    public int Bar = 4;
    /// <summary>The chords, one for each bar. They decide how long the music is, and what its patterns play.</summary>
    public string Chords = "";
    /// <summary>The length in beats of a loop without chords.</summary>
    public float Beats;
    public RoomRecipe Room = new();
    public List<VoiceRecipe> Voices = [];

    public double SecondsPerBeat => 60 / Tempo;

    public IReadOnlyList<Note> Notes => _notes ??= new Score(this).Write();

    public double Length => Loop ? LoopBeats * SecondsPerBeat : Ringing;

    /// <summary>The seconds until the last note and the room have faded away.</summary>
    public double Ringing => Notes.Count == 0 ? 0 : Notes.Max(n => n.End + (n.Voice.Send > 0 ? Room.Rest(SecondsPerBeat) : 0));

    private float LoopBeats => Beats > 0 ? Beats : Score.Words(Chords).Length * Bar;

    /// <param name="shipped">The store of the sounds that the recipe takes over. When it is given, any thread may read.</param>
    public static SoundRecipe Read(string text, AssetStore? shipped = null) => Compose(text, shipped, 0).ToObject<SoundRecipe>(Reader)!;

    // The member "from" takes over another sound or, in a voice, all voices of one as the instrument for these notes.
    private static JObject Compose(string text, AssetStore? shipped, int depth)
    {
        var recipe = JObject.Parse(text);
        if (TakeFrom(recipe, shipped, depth) is { } other)
        {
            other.Merge(recipe, Replacing);
            recipe = other;
        }

        var voices = new JArray();
        foreach (var voice in recipe["voices"]?.Children<JObject>() ?? [])
        {
            if (TakeFrom(voice, shipped, depth) is not { } instrument)
            {
                voices.Add(voice);
                continue;
            }
            foreach (var part in instrument["voices"]!.Children<JObject>())
            {
                var volume = ((float?)part["volume"] ?? 1) * ((float?)voice["volume"] ?? 1);
                // The instrument has notes of its own only to be heard alone.
                part.Remove("notes");
                part.Merge(voice, Replacing);
                part["volume"] = volume;
                voices.Add(part);
            }
        }
        if ((bool?)recipe["leads"] is true)
            foreach (var voice in voices.Children<JObject>())
                voice["leads"] ??= true;
        recipe["voices"] = voices;
        return recipe;
    }

    private static JObject? TakeFrom(JObject o, AssetStore? shipped, int depth)
    {
        if ((string?)o["from"] is not { } from)
            return null;
        if (depth == 8)
            throw new InvalidDataException($"{from} is made from itself");
        o.Remove("from");
        var file = (shipped ?? Resources.Store).Read($"Sounds/{from}.sound.json") ?? throw new FileNotFoundException($"there is no sound {from}");
        return Compose(AssetFile.TextOf(file), shipped, depth + 1);
    }
}

namespace Lumora.Story;

/// <summary>A person of the story. Saves hold the number, and dialogues the name.</summary>
public enum Person
{
    Unknown = -1,
    Zudo = 0,
    Baron = 3,
    Brad = 4,
    Troy = 5,
    JeanPaul = 6,
    Kris = 7,
    Nola = 8,
    Dera = 9,
    SpecialAgent = 10,
}

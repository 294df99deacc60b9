/*
 * Names the feedbacks that a provider's Haptic can be asked for.
 */
namespace Velmoran;

public enum HapticType { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact }

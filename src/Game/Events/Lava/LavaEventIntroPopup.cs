/*
 * Selects the variant of the intro popup, passed as its parameter.
 */
namespace Zimoweave;

public enum LavaEventIntroState { None = -1, AvailableLater = 0, Start = 1, Fail = 2 }

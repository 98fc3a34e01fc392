namespace Kelvo.ToolKit.Enums;

/// <summary>
/// Interface languages. Files and servers use the names. The number of a regional variant is 100 times the number of its base language,
/// plus a small number.
/// </summary>
public enum VornAppUILang
{
    none = 0, en = 1, ru = 2, ja = 3, fr = 4, es = 5, it = 6, pt = 7, de = 8, zh = 9, ko = 10, tr = 11, uk = 12,
    hi = 13, id = 14, ms = 15, ar = 16,
    enGB = 101, enAU = 102, esMX = 501, ptBR = 701, deAT = 801, zhTW = 901, msMY = 1501,
}

/// <summary>The set of interface views that are open.</summary>
[Flags]
public enum VornAppUIViewMode
{
    InfoView = 1,
    HelpView = 2,
    SettingsView = 4,
    CrossPromotionView = 8,
    ParentalGateView = 16,
    FadingView = 64,
    ReviewView = 128,
    SceneObjectView = 2048,
    StateMachineView = 4096,
    DummyView = 8192,
    AppLinksView = 16384,
    ContactUsView = 32768,
    ShareMenuView = 65536,
}

/// <summary>Countries with their letter code and number from ISO 3166-1. UN means that the country is not known.</summary>
public enum VornAppCountryCode
{
    UN = 0, AU = 36, AT = 40, BR = 76, BE = 56, BY = 112, CA = 124, CN = 156, TW = 158, FR = 250, DE = 276,
    HK = 344, IL = 376, IN = 356, ID = 360, IT = 380, JP = 392, KZ = 398, KR = 410, MY = 458, MX = 484, PT = 620,
    RU = 643, SG = 702, ES = 724, CH = 756, TH = 764, TR = 792, UA = 804, US = 840, GB = 826, UZ = 860, CL = 152,
    PE = 604, PL = 616, AR = 32, ZA = 710, CO = 170, PH = 608, LV = 428, NL = 528, IE = 372, CZ = 203, CR = 188,
    NZ = 554, HU = 348, SK = 703, RO = 642, FI = 246, BO = 68, UY = 858, SE = 752, NO = 578,
}

/// <summary>The store that sells the build. "std" means the usual store of the platform.</summary>
public enum VornAppStore { std = 1, apple = 2, google = 3, appletv = 4, amazon = 5 }

/// <summary>The values equal the engine's platform numbers.</summary>
public enum VornAppPlatform { editor = 0, ios = 8, android = 11, wsa = 18, tvos = 31 }

public enum VornAppBrand
{
    VORN = 1, KELVO = 2, PAX = 3, KELVOBRIMO = 20, PAXBRIMO = 30, PAXTULOVA = 40, ORVANE = 100, PLUMKINS = 101,
}

public enum VornAppType { freemium = 0, paid = 1, free = 2, paywall = 4 }

public enum VornAppAspectRatio
{
    AspectOthers = -2, Aspect5by4 = -1, Aspect4by3 = 0, Aspect3by2 = 1, Aspect16by10 = 2, Aspect16by9 = 3,
    Aspect195by90 = 4,
}

/// <summary>
/// "Out" fades from the scene to a colour, and "In" from the colour to the scene. After OutContinued, the colour stays on the screen. After
/// Out, the colour is removed at once. In and InContinued look the same.
/// </summary>
public enum VornAppFadingMode { In = 0, InContinued = 1, Out = 2, OutContinued = 3 }

/// <summary>Where a link to another app was followed from.</summary>
public enum VornAppReferalsSource { Push = 0, Cross = 1, Other = 5 }

public enum Project { Platform = 0, JollyDish = 1, DrawingBrimora = 2, Vantory = 3 }

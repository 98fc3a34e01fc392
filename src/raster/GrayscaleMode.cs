/*
 * Numbers five grayscale modes by their order, so a default value means Lightness.
 */
namespace Kelvo.Legacy.ToolKit;

public enum GrayscaleMode
{
    Lightness,
    Luminosity,
    Average,
    Perceived,
    W3C,
}

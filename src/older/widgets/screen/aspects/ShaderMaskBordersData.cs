/*
 * Maps each aspect ratio to one Vector4, in serializable form.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

public sealed class ShaderMaskBordersData : SerializableDictionaryBase<AspectRatioType, Vector4>;

/*
 * Wraps each property of a shader in a typed object that reads, writes and resets it on a material
 * or on a MaterialValues block. Property.Of picks the class from the context of a PropertyInfo,
 * and the constructor turns the default and the meta text into typed values once. After that, Get
 * and Set convert between the typed value and what is stored under the id: one float for
 * NumberProperty, a Vector4 for FourNumbersProperty, or a texture. Toggles and keyword options
 * must also keep the keywords of a material in step with the number, so their writes to a material
 * go through NumberProperty.Store.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

// Each kind of property can be read, written and reset on a material, and also on the values of a single renderer. Only materials have
// keywords.
public sealed partial class ShaderInfo
{
    /// <summary>
    /// The value is the number stored for the option. The keyword is null unless the options come
    /// from a KeywordEnum.
    /// </summary>
    public readonly record struct EnumItem(string name, string? keyword, int value);

    public abstract class Property(PropertyInfo info)
    {
        public int id { get; } = Shader.PropertyId(info.name);
        public string name => info.name;
        public string description => info.description;
        public ValueType valueType => info.valueType;
        public Context context => info.context;
        public Flags flags => info.flags;

        /// <summary>Tells editors how to show the property. It is null if info.meta holds a range, a keyword or options.</summary>
        public string? drawer => context switch
        {
            Context.Range or Context.PowerSlider or Context.Toggle or Context.Enum or Context.KeywordEnum => null,
            _ => info.meta,
        };

        /// <summary>
        /// The context decides here, not valueType. Contexts without an arm of their own, such as
        /// TexCube or TexUnknown, become textures.
        /// </summary>
        internal static Property Of(PropertyInfo info) => info.context switch
        {
            Context.Float or Context.Range or Context.PowerSlider => new FloatProperty(info),
            Context.Int => new IntProperty(info),
            Context.Toggle => new BoolProperty(info),
            Context.Enum or Context.KeywordEnum => new EnumProperty(info),
            Context.Vector => new VectorProperty(info),
            Context.Color => new ColorProperty(info),
            _ => new TextureProperty(info),
        };

        /// <summary>
        /// "0.2,0.4" gives (0.2, 0.4, 0, 1). Parts after the fourth are ignored.
        /// </summary>
        protected static Vector4 ParseVector(string text)
        {
            // Parts that the text leaves out are 0, except for the last part: a colour without alpha is opaque.
            var vector = new Vector4(0, 0, 0, 1);
            // Splitting an empty text would give one empty part, which would then be parsed as a
            // number. Without parts the result stays (0, 0, 0, 1).
            var parts = text == "" ? [] : text.Split(',');
            for (var i = 0; i < Math.Min(parts.Length, 4); i++) vector[i] = StringUtils.ParseFloat(parts[i]);
            return vector;
        }
    }

    /// <summary>A property that is stored as one number.</summary>
    public abstract class NumberProperty<T>(PropertyInfo info, T value) : Property(info)
    {
        /// <summary>The default.</summary>
        public T value { get; } = value;

        public T Get(Material material) => Read(material.GetFloat(id));
        public T Get(MaterialValues block) => Read(block.GetFloat(id));
        public void Set(Material material, T next) => Store(material, Limit(next));
        /// <summary>
        /// A block takes only the number. The keywords of the material stay as they are.
        /// </summary>
        public void Set(MaterialValues block, T next) => block.SetFloat(id, Write(Limit(next)));
        /// <summary>
        /// The default skips Limit, so it is stored as written even when it lies outside the range.
        /// </summary>
        public void Reset(Material material) => Store(material, value);
        public void Reset(MaterialValues block) => block.SetFloat(id, Write(value));

        protected abstract T Read(float stored);
        protected abstract float Write(T next);
        protected virtual T Limit(T next) => next;
        protected virtual void SwitchKeywords(Material material, T next) { }

        /// <summary>
        /// Number and keywords change together here. A direct SetFloat on the material would leave
        /// the old keywords on.
        /// </summary>
        private void Store(Material material, T next)
        {
            material.SetFloat(id, Write(next));
            SwitchKeywords(material, next);
        }
    }

    /// <summary>
    /// The number is stored as a float, which holds whole numbers exactly only up to 16777216.
    /// Reading cuts off a fraction, so 2.9 becomes 2.
    /// </summary>
    public sealed class IntProperty(PropertyInfo info) : NumberProperty<int>(info, StringUtils.ParseInt(info.value))
    {
        protected override int Read(float stored) => (int)stored;
        protected override float Write(int next) => next;
    }

    public sealed class FloatProperty(PropertyInfo info) : NumberProperty<float>(info, StringUtils.ParseFloat(info.value))
    {
        public float min { get; } = RangePart(info, 0, float.MinValue);
        public float max { get; } = RangePart(info, 1, float.MaxValue);
        /// <summary>
        /// Only offered to callers: Get and Set neither apply nor undo this power.
        /// </summary>
        public float power { get; } = RangePart(info, 2, 1);

        protected override float Read(float stored) => stored;
        protected override float Write(float next) => next;
        /// <summary>
        /// With a meta of "0,10", 12 is stored as 10 and -1 as 0. A plain Float has no limits. If
        /// min is greater than max, min wins.
        /// </summary>
        protected override float Limit(float next) => context == Context.Float ? next : MathF.Max(min, MathF.Min(next, max));

        /// <summary>
        /// The meta of a plain Float is not a range and is not parsed. Otherwise a part that is
        /// left out, like the power in "0,10", reaches ParseFloat as null together with its
        /// fallback.
        /// </summary>
        private static float RangePart(PropertyInfo info, int i, float otherwise) =>
            info.context == Context.Float ? otherwise : StringUtils.ParseFloat(info.meta.Split(',').ElementAtOrDefault(i), otherwise);
    }

    public sealed class BoolProperty(PropertyInfo info) : NumberProperty<bool>(info, StringUtils.ParseFloat(info.value) > LargestFalse)
    {
        private const float LargestFalse = 0.001f;

        /// <summary>
        /// Without a keyword in the meta, "_Glow" gets "_GLOW_ON".
        /// </summary>
        public string keyword { get; } = info.meta != "" ? info.meta : info.name.ToUpperInvariant() + "_ON";

        protected override bool Read(float stored) => stored > LargestFalse;
        protected override float Write(bool next) => next ? 1 : 0;
        protected override void SwitchKeywords(Material material, bool next) => material.SetKeyword(keyword, next);
    }

    /// <summary>
    /// The default is parsed as a float and then cut to a whole number, so "2.0" also means 2.
    /// </summary>
    public sealed class EnumProperty(PropertyInfo info) : NumberProperty<int>(info, (int)StringUtils.ParseFloat(info.value))
    {
        public IReadOnlyList<EnumItem> items { get; } = [.. Options(info, info.meta == "" ? [] : info.meta.Split(','))];
        public string? valueName => this[value];

        /// <summary>
        /// An unknown name gives -1. If names repeat, the first item counts.
        /// </summary>
        public int this[string option] => items.Where(item => item.name == option).Select(item => item.value).FirstOrDefault(-1);
        public string? this[int number] => items.Where(item => item.value == number).Select(item => item.name).FirstOrDefault();

        public string? GetName(Material material) => this[Get(material)];
        public string? GetName(MaterialValues block) => this[Get(block)];
        /// <summary>
        /// A name that is not among the items is stored as -1, which switches off the keywords of
        /// all items whose value is not -1.
        /// </summary>
        public void SetName(Material material, string option) => Set(material, this[option]);
        public void SetName(MaterialValues block, string option) => Set(block, this[option]);

        protected override int Read(float stored) => (int)stored;
        protected override float Write(int next) => next;

        protected override void SwitchKeywords(Material material, int next)
        {
            // The other options are switched off too, because the keyword of the previous choice
            // would otherwise stay on beside the new one.
            foreach (var item in items)
                if (item.keyword != null) material.SetKeyword(item.keyword, item.value == next);
        }

        /// <summary>The parts can be names that become keywords, or the name of an enumeration, or pairs of a name and a number.</summary>
        private static IEnumerable<EnumItem> Options(PropertyInfo info, string[] parts)
        {
            // For "_Mode" with "Off,Add" this gives _MODE_OFF with 0 and _MODE_ADD with 1. It must
            // come before the test for a single part, which here is an option and not a type.
            if (info.context == Context.KeywordEnum)
                return parts.Select((part, i) => new EnumItem(part, $"{info.name}_{part}".ToUpperInvariant(), i));
            if (parts is [var typeName]) return OptionsOf(ReflectionUtils.FindType(typeName, type => type.IsEnum));
            // "Off,0,On,1" gives Off = 0 and On = 1. A last name without a number is dropped.
            var pairs = parts.Chunk(2).Where(pair => pair.Length == 2);
            return pairs.Select(pair => new EnumItem(pair[0], keyword: null, (int)StringUtils.ParseFloat(pair[1])));
        }

        private static IEnumerable<EnumItem> OptionsOf(Type? enumeration)
        {
            if (enumeration == null) return [];
            // The options are listed by number. Names that share a number keep their order, and
            // the first of them is the one found by number.
            var fields = ReflectionUtils.IterEnumFields(enumeration).OrderBy(field => field.value);
            return fields.Select(field => new EnumItem(field.name, keyword: null, field.value));
        }
    }

    /// <summary>A property that is stored as four numbers.</summary>
    public abstract class FourNumbersProperty<T>(PropertyInfo info, Func<Vector4, T> read, Func<T, Vector4> write) : Property(info)
    {
        public T value { get; } = read(ParseVector(info.value));

        public T Get(Material material) => read(material.GetVector(id));
        public T Get(MaterialValues block) => read(block.GetVector(id));
        public void Set(Material material, T next) => material.SetVector(id, write(next));
        public void Set(MaterialValues block, T next) => block.SetVector(id, write(next));
        public void Reset(Material material) => Set(material, value);
        public void Reset(MaterialValues block) => Set(block, value);
    }

    public sealed class VectorProperty(PropertyInfo info) : FourNumbersProperty<Vector4>(info, stored => stored, vector => vector);

    /// <summary>
    /// Only the type changes between Vector4 and Color. Flags such as HDR and Gamma are passed on
    /// to callers but do not affect the numbers here.
    /// </summary>
    public sealed class ColorProperty(PropertyInfo info) : FourNumbersProperty<Color>(info, stored => stored, color => color);

    /// <summary>
    /// Derives from Property directly, because its default is a name, while Get and Set work with a
    /// Texture.
    /// </summary>
    public sealed class TextureProperty(PropertyInfo info) : Property(info)
    {
        /// <summary>The name of the default texture. A reset does not use this name: it leaves the material without a texture.</summary>
        public string value { get; } = info.value;

        public Texture? Get(Material material) => material.GetTexture(id);
        public Texture? Get(MaterialValues block) => block.GetTexture(id);
        public void Set(Material material, Texture? next) => material.SetTexture(id, next);
        public void Set(MaterialValues block, Texture? next) => block.SetTexture(id, next);
        public void Reset(Material material) => Set(material, null);
        public void Reset(MaterialValues block) => Set(block, null);
    }
}

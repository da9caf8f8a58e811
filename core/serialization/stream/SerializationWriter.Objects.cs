/*
 * Writes values with enough type information for a reader to recreate them without knowing what
 * comes next. WriteObject chooses a type code by runtime type and then writes the content; common
 * values such as zero, one or an empty Guid need only the code. Arrays continue in
 * WriteTypedArray, and types without a case of their own in WriteOtherObject. Arrays of objects
 * call WriteObject again for their elements, so values can be nested. Several branches choose
 * shorter forms only if _optimizeForSize is set, and the code always tells which form follows.
 */
using System.Collections;
using System.Collections.Specialized;
using System.Numerics;
using BitArray = System.Collections.BitArray;

namespace Zorvik.Serialization;

public sealed partial class SerializationWriter
{
    /// <summary>
    /// Replaces an array's flags if all elements are alike: all numbers or times have the short form, or no object is null. Compare it by reference.
    /// </summary>
    internal static readonly BitArray FullyOptimizableTypedArray = new(0);

    /// <summary>Distance between the type codes for 0 and 1 of the same type.</summary>
    private const int FromZeroToOne = SerializedType.OneByteType - SerializedType.ZeroByteType;

    /// <summary>Writes any value that the stream or a surrogate supports, with its type code.</summary>
    public void WriteObject(object? value)
    {
        // A boxed enumeration member doesn't match the case of its underlying number. It reaches
        // the default case, which stores its type as well.
        switch (value)
        {
            case null:
                WriteCode(SerializedType.NullType);
                break;
            case string text:
                // Needs no code in front, because the form of a text begins with its own code, as
                // ReadOptimizedString shows.
                WriteOptimized(text);
                break;
            case int number:
                WriteInteger(
                    number,
                    SerializedType.ZeroInt32Type,
                    SerializedType.Int32Type,
                    SerializedType.OptimizedInt32Type,
                    SerializedType.MinusOneInt32Type
                );
                break;
            case DBNull:
                WriteCode(SerializedType.DBNullType);
                break;
            case bool flag:
                WriteCode(flag ? SerializedType.BooleanTrueType : SerializedType.BooleanFalseType);
                break;
            case decimal number:
                // The call writes a code in either case, and its result tells whether the number
                // is still missing. Decimals take the packed form even if the writer doesn't
                // optimize for size.
                if (!TryWriteZeroOrOne(number, SerializedType.ZeroDecimalType, SerializedType.DecimalType))
                    WriteOptimized(number);
                break;
            case DateTime date:
                WriteDateObject(date);
                break;
            case double number:
                if (!TryWriteZeroOrOne(number, SerializedType.ZeroDoubleType, SerializedType.DoubleType))
                    Write(number);
                break;
            case float number:
                if (!TryWriteZeroOrOne(number, SerializedType.ZeroSingleType, SerializedType.SingleType))
                    Write(number);
                break;
            case short number:
                WriteInteger(
                    number,
                    SerializedType.ZeroInt16Type,
                    SerializedType.Int16Type,
                    SerializedType.OptimizedInt16Type,
                    SerializedType.MinusOneInt16Type
                );
                break;
            case Guid id:
                WriteCode(id == Guid.Empty ? SerializedType.EmptyGuidType : SerializedType.GuidType);
                // An empty Guid is complete with its code, so its bytes are left out.
                if (id != Guid.Empty)
                    Write(id);
                break;
            case long number:
                WriteInteger(
                    number,
                    SerializedType.ZeroInt64Type,
                    SerializedType.Int64Type,
                    SerializedType.OptimizedInt64Type,
                    SerializedType.MinusOneInt64Type
                );
                break;
            case byte number:
                if (!TryWriteZeroOrOne(number, SerializedType.ZeroByteType, SerializedType.ByteType))
                    Write(number);
                break;
            case char letter:
                if (!TryWriteZeroOrOne(letter, SerializedType.ZeroCharType, SerializedType.CharType))
                    Write(letter);
                break;
            case sbyte number:
                if (!TryWriteZeroOrOne(number, SerializedType.ZeroSByteType, SerializedType.SByteType))
                    Write(number);
                break;
            case uint number:
                // Unsigned numbers can't be negative, so the code for -1 is omitted and its
                // default is never written.
                WriteInteger(number, SerializedType.ZeroUInt32Type, SerializedType.UInt32Type, SerializedType.OptimizedUInt32Type);
                break;
            case ushort number:
                WriteInteger(number, SerializedType.ZeroUInt16Type, SerializedType.UInt16Type, SerializedType.OptimizedUInt16Type);
                break;
            case ulong number:
                WriteInteger(number, SerializedType.ZeroUInt64Type, SerializedType.UInt64Type, SerializedType.OptimizedUInt64Type);
                break;
            case TimeSpan span:
                WriteSpanObject(span);
                break;
            case Array array:
                WriteTypedArray(array);
                break;
            case Type type:
                WriteCode(SerializedType.TypeType);
                WriteOptimized(type);
                break;
            case BitArray bits:
                WriteCode(SerializedType.BitArrayType);
                WriteOptimized(bits);
                break;
            case BitVector32 bits:
                WriteCode(SerializedType.BitVector32Type);
                Write(bits);
                break;
            default:
                WriteOtherObject(value);
                break;
        }
    }

    private void WriteOtherObject(object value)
    {
        Type type = value.GetType();
        // Tested first, so a registered type writes its own content even if a surrogate supports
        // it too.
        if (StreamTypes.IsRecreatable(type))
        {
            WriteCode(SerializedType.OwnedDataSerializableAndRecreatableType);
            WriteOptimized(type);
            // The type name comes first because the reader must create the instance before that
            // instance can read its content. The object receives no context.
            Write((IOwnedDataSerializable)value, null);
        }
        else if (value is SingletonTypeWrapper wrapper)
        {
            WriteCode(SerializedType.SingleInstanceType);
            // Only the registered name is stored, no state of an instance. An unregistered type
            // has no name and throws.
            WriteStringDirect(
                StreamTypes.NameOf(wrapper.WrappedType)
                    ?? throw new InvalidOperationException($"{wrapper.WrappedType} isn't registered for compact streams")
            );
        }
        else if (value is ArrayList list)
        {
            WriteCode(SerializedType.ArrayListType);
            WriteOptimized(list);
        }
        else if (value is Enum member)
        {
            WriteEnum(member, type);
        }
        else if (TryFindSurrogateForType(type, out IFastSerializationTypeSurrogate? surrogate))
        {
            WriteCode(SerializedType.SurrogateHandledType);
            // A surrogate's Deserialize takes the type as an argument, so the name has to be in
            // the stream before the content.
            WriteOptimized(type);
            surrogate.Serialize(this, value);
        }
        else
        {
            throw new InvalidOperationException(
                $"Compact streams can't store a {type}: it has no surrogate, or it writes its own content but isn't registered"
            );
        }
    }

    private bool TryWriteZeroOrOne<T>(T value, SerializedType zero, SerializedType full)
        where T : INumberBase<T>
    {
        // Equality decides, so 1.00m counts as one. NaN equals neither and takes the full form.
        bool isZero = value == T.Zero;
        bool isOne = value == T.One;
        // Adding the distance to the code for zero gives the code for one. This works only while
        // both codes have the same distance for every type that is passed in.
        WriteCode(
            isZero ? zero
            : isOne ? zero + FromZeroToOne
            : full
        );
        // True means that the code says everything. On false, the caller must write the value
        // next, or the reader takes the following bytes for it.
        return isZero || isOne;
    }

    /// <param name="optimized">The code for small positive values. For signed types, the next code is for small negative values.</param>
    private void WriteInteger<T>(
        T value,
        SerializedType zero,
        SerializedType full,
        SerializedType optimized,
        SerializedType minusOne = default
    )
        where T : unmanaged, IBinaryInteger<T>
    {
        bool isNegative = T.IsNegative(value);
        // The complement turns negative numbers into small positive ones: -1 becomes 0 and -300
        // becomes 299. Unlike a negation, it can't overflow for the smallest value of the type.
        T size = isNegative ? ~value : value;
        // Only -1 has the complement 0, so this finds it without a constant for -1, which unsigned
        // types lack.
        if (isNegative && T.IsZero(size))
        {
            WriteCode(minusOne);
        }
        else if (!isNegative && (T.IsZero(value) || value == T.One))
        {
            // The codes for zero, one and minus one are used even if the writer doesn't optimize
            // for size.
            WriteCode(T.IsZero(value) ? zero : zero + FromZeroToOne);
        }
        else if (_optimizeForSize && IntegerElement<T>.IsCompact(size))
        {
            // The sign is in the code, and the content is the complement. For a negative number,
            // the reader has to complement it again: 299 becomes -300.
            WriteCode(isNegative ? optimized + 1 : optimized);
            IntegerElement<T>.WriteCompact(this, size);
        }
        else
        {
            WriteCode(full);
            // The full form takes the value itself with its sign, not the complement.
            IntegerElement<T>.WriteFull(this, value);
        }
    }

    private void WriteDateObject(DateTime value)
    {
        // Compares ticks alone, so the smallest and the largest date get their codes whatever
        // their Kind is, and the Kind isn't stored.
        if (value.Ticks == DateTime.MinValue.Ticks)
        {
            WriteCode(SerializedType.MinDateTimeType);
        }
        else if (value.Ticks == DateTime.MaxValue.Ticks)
        {
            WriteCode(SerializedType.MaxDateTimeType);
        }
        else if (_optimizeForSize && DateTimeElement.IsCompact(value))
        {
            WriteCode(SerializedType.OptimizedDateTimeType);
            WriteOptimized(value);
        }
        else
        {
            WriteCode(SerializedType.DateTimeType);
            Write(value);
        }
    }

    private void WriteSpanObject(TimeSpan value)
    {
        // An empty span is complete with its code. Other spans use the packed form only when
        // optimizing for size, and only if IsCompact accepts them.
        if (value == TimeSpan.Zero)
        {
            WriteCode(SerializedType.ZeroTimeSpanType);
        }
        else if (_optimizeForSize && TimeSpanElement.IsCompact(value))
        {
            WriteCode(SerializedType.OptimizedTimeSpanType);
            WriteOptimized(value);
        }
        else
        {
            WriteCode(SerializedType.TimeSpanType);
            Write(value);
        }
    }

    /// <summary>Writes an enumeration member. Small values have a short form.</summary>
    private void WriteEnum(Enum member, Type type)
    {
        // Unpacks the member to a boxed number of its underlying type, because the patterns below
        // wouldn't match the member itself.
        object value = Convert.ChangeType(member, Enum.GetUnderlyingType(type), null);
        // Only numbers of 32 and 64 bits are considered; smaller ones always take their full form.
        // This choice doesn't depend on _optimizeForSize.
        bool isCompact = value switch
        {
            int number => IntegerElement<int>.IsCompact(number),
            uint number => IntegerElement<uint>.IsCompact(number),
            long number => IntegerElement<long>.IsCompact(number),
            ulong number => IntegerElement<ulong>.IsCompact(number),
            _ => false,
        };
        // The order is code, type name, number. The reader needs the type to know how many bytes a
        // full number has.
        WriteCode(isCompact ? SerializedType.OptimizedEnumType : SerializedType.EnumType);
        WriteOptimized(type);
        switch (value)
        {
            // Must stay the first case, or the cases by type would write a compact number in full.
            // Convert.ToUInt64 throws for negative numbers, so this relies on IsCompact rejecting
            // them.
            case not null when isCompact:
                WriteVarint(Convert.ToUInt64(value, null));
                break;
            case int number:
                Write(number);
                break;
            case byte number:
                Write(number);
                break;
            case short number:
                Write(number);
                break;
            case uint number:
                Write(number);
                break;
            case long number:
                Write(number);
                break;
            case sbyte number:
                Write(number);
                break;
            case ushort number:
                Write(number);
                break;
            case ulong number:
                Write(number);
                break;
            default:
                throw new InvalidCastException($"{type} has no numeric value to write");
        }
    }

    private void WriteTypedArray(Array value)
    {
        // Rejects arrays with several dimensions and those whose lower bound isn't zero. The casts
        // and loops below count on a plain array that starts at 0.
        if (!value.GetType().IsSZArray)
            throw new InvalidOperationException("Compact streams only support one-dimensional arrays");
        // For an enumeration, Type.GetTypeCode would return the code of the underlying number,
        // which is why IsEnum is tested separately.
        Type element = value.GetType().GetElementType()!;

        // Write enumerations as objects, so that the name of the enumeration is stored.
        switch (element.IsEnum ? TypeCode.Object : Type.GetTypeCode(element))
        {
            case TypeCode.String:
                WriteCode(SerializedType.StringArrayType);
                // A string array can be passed as an object array. Equal neighbors are therefore
                // stored once, and null elements are allowed.
                WriteObjectArray((string[])value);
                break;
            case TypeCode.Int32:
                // This code gives the element type, and WriteIntegers adds a second one for the
                // layout. An empty int array thus becomes Int32ArrayType followed by
                // EmptyTypedArrayType.
                WriteCode(SerializedType.Int32ArrayType);
                WriteIntegers((int[])value, _optimizeForSize);
                break;
            case TypeCode.Int16:
                WriteCode(SerializedType.Int16ArrayType);
                WriteIntegers((short[])value, _optimizeForSize);
                break;
            case TypeCode.Int64:
                WriteCode(SerializedType.Int64ArrayType);
                WriteIntegers((long[])value, _optimizeForSize);
                break;
            case TypeCode.UInt32:
                WriteCode(SerializedType.UInt32ArrayType);
                WriteIntegers((uint[])value, _optimizeForSize);
                break;
            case TypeCode.UInt16:
                WriteCode(SerializedType.UInt16ArrayType);
                WriteIntegers((ushort[])value, _optimizeForSize);
                break;
            case TypeCode.UInt64:
                WriteCode(SerializedType.UInt64ArrayType);
                WriteIntegers((ulong[])value, _optimizeForSize);
                break;
            case TypeCode.Single:
                // Floats and doubles have no short form, so they need no layout code after the
                // array code.
                WriteRawArray<float>(SerializedType.SingleArrayType, value);
                break;
            case TypeCode.Double:
                WriteRawArray<double>(SerializedType.DoubleArrayType, value);
                break;
            case TypeCode.Decimal:
                WriteCode(SerializedType.DecimalArrayType);
                WriteVarint((uint)value.Length);
                // Each decimal has a length of its own, so the elements can't be copied as one
                // block.
                foreach (decimal number in (decimal[])value)
                    WriteOptimized(number);
                break;
            case TypeCode.DateTime:
                WriteCode(SerializedType.DateTimeArrayType);
                WriteElements<DateTime, DateTimeElement>((DateTime[])value, _optimizeForSize);
                break;
            case TypeCode.SByte:
                WriteRawArray<sbyte>(SerializedType.SByteArrayType, value);
                break;
            case TypeCode.Boolean:
                WriteCode(SerializedType.BooleanArrayType);
                // Packs the values into single bits. The form of the bit array includes its
                // length, so no separate count is needed.
                WriteOptimized(new BitArray((bool[])value));
                break;
            case TypeCode.Byte:
                WriteRawArray<byte>(SerializedType.ByteArrayType, value);
                break;
            case TypeCode.Char:
                WriteCode(SerializedType.CharArrayType);
                // Counts characters, not the bytes they are encoded to.
                WriteVarint((uint)value.Length);
                Write((char[])value, 0, value.Length);
                break;
            // TimeSpan and Guid have no TypeCode of their own and arrive as TypeCode.Object, so
            // they are told apart by type.
            case var _ when element == typeof(TimeSpan):
                WriteCode(SerializedType.TimeSpanArrayType);
                WriteElements<TimeSpan, TimeSpanElement>((TimeSpan[])value, _optimizeForSize);
                break;
            case var _ when element == typeof(Guid):
                WriteRawArray<Guid>(SerializedType.GuidArrayType, value);
                break;
            default:
                WriteOtherArray(value, element);
                break;
        }
    }

    private void WriteRawArray<T>(SerializedType code, Array value)
        where T : unmanaged
    {
        WriteCode(code);
        // Counts elements, not bytes: 3 doubles give the count 3 and then 24 bytes.
        WriteVarint((uint)value.Length);
        WriteRaw(System.Runtime.InteropServices.MemoryMarshal.AsBytes<T>((T[])value));
    }

    private void WriteOtherArray(Array value, Type element)
    {
        if (element == typeof(object))
        {
            // An object array needs no element type, because each element is stored with its own.
            WriteCode(value.Length == 0 ? SerializedType.EmptyObjectArrayType : SerializedType.ObjectArrayType);
            if (value.Length > 0)
                WriteObjectArray((object[])value);
            return;
        }
        if (value.Length == 0)
        {
            // Without elements the type is the only information left, and the reader needs it to
            // create the right array.
            WriteCode(SerializedType.EmptyTypedArrayType);
            WriteOptimized(element);
            return;
        }

        // From here on, null means that elements are written as objects with their type codes. The
        // marker means that all elements write bare content, and flags mean that the marked ones
        // are null and left out.
        BitArray? absent = StreamTypes.IsRecreatable(element) ? FullyOptimizableTypedArray : null;
        // Elements of a value type are neither null nor of a derived type, so they need no search.
        if (!element.IsValueType)
        {
            if (absent is null || !TryFindAbsent((object?[])value, element, out absent))
            {
                // Used for element types that aren't registered, and for arrays that contain a
                // derived type. The elements can then differ in type, so each one is stored as an
                // object.
                WriteCode(SerializedType.OtherTypedArrayType);
                WriteOptimized(element);
                WriteObjectArray((object?[])value);
                return;
            }
        }
        // True bits stand for missing elements here, while in number arrays they stand for the
        // short form. The count includes the missing ones: for a, null, b it is 3, but only a and
        // b are written.
        WriteTypedArrayTypeCode(absent, value.Length);
        WriteOptimized(element);
        for (int i = 0; i < value.Length; i++)
        {
            // Arrays of enumerations and of value types with a surrogate come here; each element
            // repeats its type.
            if (absent is null)
                WriteObject(value.GetValue(i));
            else if (ReferenceEquals(absent, FullyOptimizableTypedArray) || !absent[i])
                Write((IOwnedDataSerializable)value.GetValue(i)!, null);
        }
    }

    /// <summary>Finds the elements that are null. Returns false if an element is of a derived type.</summary>
    private static bool TryFindAbsent(object?[] values, Type element, out BitArray absent)
    {
        // Stays the shared marker until a null turns up, so an array without gaps needs no flags.
        // The marker is shared by all writers and must not be changed.
        absent = FullyOptimizableTypedArray;
        for (int i = 0; i < values.Length; i++)
        {
            if (values[i] is { } value)
            {
                // The elements are written without their types, so the reader would create a
                // derived object as the element type.
                if (value.GetType() != element)
                    return false;
                continue;
            }
            // The new array starts with false bits, which is right for the elements already
            // passed: they were present.
            if (ReferenceEquals(absent, FullyOptimizableTypedArray))
                absent = new BitArray(values.Length);
            absent[i] = true;
        }
        return true;
    }

    /// <summary>Writes the count and the elements. Equal consecutive elements are written once, with the number of repetitions.</summary>
    private void WriteObjectArray(object?[] values)
    {
        // The count is that of the whole array, not of the entries written, so the reader knows
        // when the repetitions have filled it.
        WriteVarint((uint)values.Length);
        for (int i = 0; i < values.Length; i++)
        {
            object? value = values[i];
            int last = i;
            // Finds the end of the run that starts at i. Object equality also compares the type,
            // so an int 1 and a long 1 don't form a run, while two nulls do. Objects with their
            // own Equals are merged as well, and only the first is stored.
            while (last + 1 < values.Length && Equals(value, values[last + 1]))
                last++;
            if (last == i)
            {
                WriteObject(value);
                continue;
            }
            // The array 7, 7, 7, 2 becomes the code for duplicates, the object 7, the number 2 and
            // then the object 2.
            WriteCode(
                value switch
                {
                    null => SerializedType.NullSequenceType,
                    DBNull => SerializedType.DBNullSequenceType,
                    _ => SerializedType.DuplicateValueSequenceType,
                }
            );
            // For null and DBNull, the sequence code already names the value.
            if (value is not (null or DBNull))
                WriteObject(value);
            // Counts the repetitions after the first element, so a run of 3 gives 2. It is at
            // least 1, because single elements were handled above.
            WriteVarint((uint)(last - i));
            // The loop's own increment then moves on to the first element after the run.
            i = last;
        }
    }

    /// <summary>Wraps a type whose name is written to a stream. The reader creates a new instance of the type.</summary>
    public sealed record SingletonTypeWrapper(Type WrappedType);
}
